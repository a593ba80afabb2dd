import type { House, Topic } from './topic';

export const notices = ({ operator: { notice } }: House): Topic => ({
  open: {
    // The game turns every "x" into a line break.
    'POST /api/getNoticeConfigs': () => ({ id: notice.id, content: notice.lines.join('x') }),
  },
});
