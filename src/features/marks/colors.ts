/*
 * Takes the teacher role's primary colour, AbsentCell's default for its switch.
 */
import { RoleColors } from '@/ui/tokens';

export const TEACHER_GREEN = RoleColors.Teacher.primary;
