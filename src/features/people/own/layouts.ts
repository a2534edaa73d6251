/*
 * Both layouts are the same PlainStack component under two names.
 */
import { PlainStack } from '@/ui/PlainStack';

export const ChangePasswordLayout = PlainStack;
export const StudentProfileLayout = PlainStack;
