export { PlainStack as default } from '@/ui/PlainStack';
