export { OnlineClassLayout as default } from '@/features/operations/layouts';
