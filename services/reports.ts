import { fileOf, type Account } from './accounts';
import { numberOf, Refusal, textOf, type House, type Topic } from './topic';

/** What an operator looks at when somebody has more than he should. */
interface Reports {
  resources: { key: string; gained: number; spent: number; remain: number }[];
  /** The latest. */
  exceptions: { time: number; info: string }[];
}

export const reportsOf = (id: number): string => `reports/${id}`;

const MOST_KEYS = 100;
const MOST_EXCEPTIONS = 50;

export const reports = ({ shelf, now }: House): Topic => {
  async function change(player: Account, write: (reports: Reports) => void): Promise<void> {
    const name = reportsOf(player.id);
    const reports = await shelf.take<Reports>(name, () => ({ resources: [], exceptions: [] }));
    // The account may have been cancelled meanwhile.
    if (!shelf.holds(fileOf(player.id), player)) return;
    write(reports);
    await shelf.keep(name);
  }

  return {
    personal: {
      'POST /api/reportResource': (player, body) => {
        if (!Array.isArray(body) || body.length > MOST_KEYS) throw new Refusal(1, '接口body参数异常!');
        const changes = body.map((entry: unknown) => ({
          key: textOf(entry, 'resource_key', 60),
          change: numberOf(entry, 'change_value'),
          remain: numberOf(entry, 'remain'),
        }));
        return change(player, ({ resources }) => {
          for (const { key, change, remain } of changes) {
            let sum = resources.find((one) => one.key === key);
            if (!sum) {
              if (resources.length >= MOST_KEYS) continue;
              resources.push((sum = { key, gained: 0, spent: 0, remain }));
            }
            if (change > 0) sum.gained += change;
            else sum.spent -= change;
            sum.remain = remain;
          }
        });
      },

      'POST /api/commitUserExceptionInfo': (player, body) => {
        const info = textOf(body, 'info', 2000);
        return change(player, (all) => {
          all.exceptions = [...all.exceptions, { time: now(), info }].slice(-MOST_EXCEPTIONS);
        });
      },
    },
  };
};
