import type { ServiceContext, RouteGroup } from './routes';

export const notices = ({ operator: { notice } }: ServiceContext): RouteGroup => ({
  public: {
    // Lines are separated by "x", which the game replaces with a line break.
    'POST /api/getNoticeConfigs': () => ({ id: notice.id, content: notice.lines.join('x') }),
  },
});
