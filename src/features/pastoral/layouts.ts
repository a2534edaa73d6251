export {
  PlainStack as FeedbackLayout,
  PlainStack as ParentHelpLayout,
  PlainStack as ParentLeaveApplyLayout,
  PlainStack as TimeTableLayout,
} from '@/ui/PlainStack';
