// The contacts that the app shows. They are set when it is built.
export const SUPPORT_PHONE = process.env.EXPO_PUBLIC_SUPPORT_PHONE || '+97710000000';
export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@kelvra-school.example';
export const COMPLAINTS_EMAIL = process.env.EXPO_PUBLIC_COMPLAINTS_EMAIL || 'complaints@kelvra-school.example';
export const EMERGENCY_PHONE = process.env.EXPO_PUBLIC_EMERGENCY_PHONE || '+97710000001';

/** The company that runs the service, and its website. */
export const MAKER = process.env.EXPO_PUBLIC_MAKER || 'Kelvra Digital';
export const WEBSITE = process.env.EXPO_PUBLIC_WEBSITE || 'https://www.kelvra-school.example';
