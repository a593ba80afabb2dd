import type { ServiceContext, Topic } from './topic';

export const notices = ({ operator: { notice } }: ServiceContext): Topic => ({
  open: {
    // The game turns every "x" into a line break.
    'POST /api/getNoticeConfigs': () => ({ id: notice.id, content: notice.lines.join('x') }),
  },
});
