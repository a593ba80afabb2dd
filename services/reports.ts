/*
 * Keeps running totals per player and resource, and a log of exception texts. Both handlers
 * validate the body, write, then trim that player's rows. The trim must come last, because it
 * counts the new rows too.
 */
import { numberOf, ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

const MAX_KEYS = 100;
const MAX_EXCEPTIONS = 50;

/** Receives reports from the players' games for the operator: income, expenses, and impossible values. */
export const reports = ({ now }: ServiceContext): RouteGroup => ({
  personal: {
    'POST /api/reportResource': ({ id }, body, db) => {
      if (!Array.isArray(body) || body.length > MAX_KEYS) throw new ApiError(1, '接口body参数异常!');
      const changes = body.map((entry: unknown) => [
        textOf(entry, 'resource_key', 60),
        numberOf(entry, 'change_value'),
        numberOf(entry, 'remain'),
      ]);
      // A change of -5 adds 0 to `gained` and 5 to `spent`, while `remain` is overwritten. Without
      // `WHERE true`, SQLite would parse `ON CONFLICT` as a join condition.
      db.run(
        `INSERT INTO resources
           SELECT ?, value ->> 0, max(value ->> 1, 0.0), max(-(value ->> 1), 0.0), value ->> 2 FROM json_each(?) WHERE true
         ON CONFLICT DO UPDATE SET
           gained = gained + excluded.gained, spent = spent + excluded.spent, remain = excluded.remain`,
        id,
        JSON.stringify(changes),
      );
      // Keeps the lowest rowids, so at the limit new keys are dropped and existing totals survive.
      db.run(
        `DELETE FROM resources WHERE rowid IN
           (SELECT rowid FROM resources WHERE player = ? ORDER BY rowid LIMIT -1 OFFSET ${MAX_KEYS})`,
        id,
      );
    },

    'POST /api/commitUserExceptionInfo': ({ id }, body, db) => {
      db.put('exceptions', { player: id, time: now(), info: textOf(body, 'info', 2000) });
      // Descending order keeps the newest entries instead.
      db.run(
        `DELETE FROM exceptions WHERE number IN
           (SELECT number FROM exceptions WHERE player = ? ORDER BY number DESC LIMIT -1 OFFSET ${MAX_EXCEPTIONS})`,
        id,
      );
    },
  },
});
