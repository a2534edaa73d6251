// Checks a complaint, and writes it as the text of a mail.
import { latinDigits } from '@/ui/text';

/**
 * The priority is the one field that starts with a value, which is why `REQUIRED` has no message
 * for it.
 */
export const EMPTY_COMPLAINT = {
  parentName: '',
  contactNumber: '',
  email: '',
  studentName: '',
  studentClass: '',
  complaintType: '',
  priority: 'medium',
  subject: '',
  description: '',
};
/**
 * Derived from the object above, so a new field there joins the type by itself. It still needs its
 * own line in `complaintText`.
 */
export type Complaint = typeof EMPTY_COMPLAINT;

export const COMPLAINT_TYPES = [
  'Academic Issues',
  'Bullying/Harassment',
  'Teacher Behavior',
  'Infrastructure/Facilities',
  'Transportation',
  'Food/Cafeteria',
  'Administrative Issues',
  'Safety Concerns',
  'Other',
];

const REQUIRED = {
  parentName: 'Parent name is required',
  studentName: 'Student name is required',
  studentClass: 'Student class is required',
  contactNumber: 'Contact number is required',
  email: 'Email is required',
  complaintType: 'Please select a complaint type',
  subject: 'Subject is required',
  description: 'Description is required',
} as const;

/** The message for each field that is wrong. */
export function complaintErrors(form: Complaint) {
  const errors: Partial<Complaint> = {};
  // The digits are made Latin first, since `\D` would strip all others. "98765-43210" leaves 10
  // digits and passes; "+91 98765 43210" leaves 12 and doesn't.
  if (latinDigits(form.contactNumber).replace(/\D/g, '').length !== 10)
    errors.contactNumber = 'Please enter a valid 10-digit phone number';
  if (!/\S+@\S+\.\S+/.test(form.email)) errors.email = 'Please enter a valid email address';
  if (form.description.length < 10) errors.description = 'Description must be at least 10 characters long';
  // Runs last, so that an empty field says that it is required and not that it is invalid. It also
  // catches a description of ten blanks, which passes the check of the length.
  for (const name of Object.keys(REQUIRED) as (keyof typeof REQUIRED)[])
    if (!form[name].trim()) errors[name] = REQUIRED[name];
  return errors;
}

/** The text of the mail, with a line for each field. */
export const complaintText = (form: Complaint) =>
  [
    `Parent/Guardian Name: ${form.parentName}`,
    `Contact Number: ${latinDigits(form.contactNumber)}`,
    `Email Address: ${form.email}`,
    `Student Name: ${form.studentName}`,
    `Class/Grade: ${form.studentClass}`,
    `Complaint Type: ${form.complaintType}`,
    `Priority Level: ${form.priority}`,
    `Subject/Title: ${form.subject}`,
    `Detailed Description: ${form.description}`,
  ].join('\r\n');
