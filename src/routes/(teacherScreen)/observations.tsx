export { TeacherObservationsScreen as default } from '@/features/pastoral/observations/TeacherObservationsScreen';
