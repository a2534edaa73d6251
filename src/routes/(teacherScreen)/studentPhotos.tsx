export { StudentPhotoManager as default } from '@/features/people/photos/StudentPhotoManager';
