// The second part of the routes (src/screens.tsx): what everybody sees after the sign-in.
export const screens = require.context('./routes', true, /\/(_layout|\(\w*[tT]abs\)\/(index|calendar|menu))\.tsx$/);
