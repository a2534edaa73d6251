export {
  PlainStack as LibraryLayout,
  PlainStack as LunchLayout,
  PlainStack as PrincipalTransportLayout,
} from '@/ui/PlainStack';
