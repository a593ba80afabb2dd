import type { ServiceContext, RouteGroup } from './routes';

export const notices = ({ operator: { notice } }: ServiceContext): RouteGroup => ({
  public: {
    // The game turns every "x" into a line break.
    'POST /api/getNoticeConfigs': () => ({ id: notice.id, content: notice.lines.join('x') }),
  },
});
