/** `npm run operator`: looks up players and payments, and bans players. You can use it while the server is running. */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { DATABASE, Db } from '../services/database';
import { products } from '../services/orders';

const USAGE = `npm run operator -- player 1007         a player's payments, and the reports from his game
npm run operator -- order NUMBER         an order, by its number or the payment provider's
npm run operator -- ban 1007             bans a player; "unban 1007" reverses it
npm run operator -- prices               all products and their prices in yuan`;

/**
 * A row of the table `orders`. `pay_status` tells whether the order was paid, and `status` whether
 * the product was delivered. Times are in milliseconds. A paid order can still have null in
 * `paid`, `paid_at` or `transaction_id`, and the output must cope with that.
 */
interface Order {
  game_order: string;
  player: number;
  product_id: string;
  price: number | null;
  created: number;
  pay_status: number;
  paid: number | null;
  paid_at: number | null;
  transaction_id: string | null;
  status: number;
}

/**
 * A row of `refused_payments`. The product and the provider's number can be null here.
 */
interface Refusal {
  time: number;
  game_order: string;
  product_id: string | null;
  transaction_id: string | null;
  reason: string;
}

/**
 * Writes to stderr, so that messages don't mix with output that is piped to another program.
 * Because it never returns, callers need no `else` after it.
 */
function exitWith(why: string): never {
  console.error(why);
  process.exit(1);
}

/**
 * The Swedish locale gives year, month, day and time in an order that sorts well, in the time zone
 * of this computer. Both null and 0 count as unknown.
 */
const timeOf = (time: number | null): string => (time ? new Date(time).toLocaleString('sv') : 'unknown');
/**
 * A product that is missing from the product list is shown by its ID alone, and `trim` removes the
 * space left behind.
 */
const nameOf = (product: string | null): string => `${product} ${products.get(product ?? '')?.name ?? ''}`.trim();

function describeOrder(order: Order): string {
  const { game_order, product_id, price, created, pay_status, paid, paid_at, transaction_id, status } = order;
  // Delivery is only mentioned for paid orders. If the paid amount is null, it is left out, while
  // the time and the provider's number appear as "unknown".
  const payment = pay_status
    ? `paid ${paid === null ? '' : `${paid} yuan `}${timeOf(paid_at)}, provider's number ${transaction_id ?? 'unknown'}, ${status ? 'delivered' : 'not delivered yet'}`
    : `${price ?? '?'} yuan, not paid`;
  return `  ${timeOf(created)}  product ${nameOf(product_id)}, order ${game_order}\n      ${payment}`;
}
const describeRefusal = ({ time, game_order, product_id, transaction_id, reason }: Refusal): string =>
  `  ${timeOf(time)}  product ${nameOf(product_id)}, order ${game_order}, provider's number ${transaction_id ?? 'unknown'}: ${reason}`;

/**
 * Omits the title, too, if there are no lines, so empty sections don't appear.
 */
function print(title: string, lines: string[]): void {
  if (lines.length) console.log([title, ...lines].join('\n'));
}

function showPlayer(db: Db, id: number): void {
  const account = db.one<{ username: string; banned: number; created: number }>(
    'SELECT username, banned, created FROM accounts WHERE id = ?',
    id,
  );
  const orders = db.all<Order>('SELECT * FROM orders WHERE player = ? ORDER BY number', id);
  const refusals = db.all<Refusal>('SELECT * FROM refused_payments WHERE player = ? ORDER BY number', id);
  const isDeleted = db.one('SELECT 1 FROM deleted WHERE id = ?', id);
  // An account, an entry in `deleted` or a single order is enough to show a player. This way,
  // payments can still be looked up after the account is gone.
  if (!account && !isDeleted && !orders.length) exitWith(`Player ${id} not found.`);
  const state = account ? `${account.username}, since ${timeOf(account.created)}` : 'account deleted';
  console.log(`${id}: ${state}${account?.banned ? ', banned' : ''}`);
  // Orders without a recorded amount count as 0. With payments of 6, null and 30, the total is 36.
  console.log(`total paid: ${orders.reduce((sum, { paid }) => sum + (paid ?? 0), 0)} yuan`);
  print('orders:', orders.map(describeOrder));
  print('payments that were refused:', refusals.map(describeRefusal));
  print(
    'reports from the game:',
    db
      .all<{ key: string; gained: number; spent: number; remain: number }>(
        'SELECT * FROM resources WHERE player = ?',
        id,
      )
      .map(({ key, gained, spent, remain }) => `  ${key}: gained ${gained}, spent ${spent}, left ${remain}`),
  );
  print(
    'suspicious reports:',
    db
      .all<{ time: number; info: string }>('SELECT time, info FROM exceptions WHERE player = ? ORDER BY number', id)
      .map(({ time, info }) => `  ${timeOf(time)}  ${info}`),
  );
}

function showOrder(db: Db, number: string): void {
  // The number may be the game's or the provider's, so both columns are compared, and more than
  // one row can match.
  const orders = db.all<Order>('SELECT * FROM orders WHERE game_order = ? OR transaction_id = ?', number, number);
  const refusals = db.all<Refusal>(
    'SELECT * FROM refused_payments WHERE game_order = ? OR transaction_id = ?',
    ...[number, number],
  );
  // A number that occurs only among the refused payments is also a valid result.
  if (!orders.length && !refusals.length) exitWith(`Order ${number} not found.`);
  for (const order of orders) print(`player ${order.player}:`, [describeOrder(order)]);
  print('payments that were refused:', refusals.map(describeRefusal));
}

// A program that reads the output, such as `head`, may close the pipe early.
process.stdout.on('error', () => process.exit());
/**
 * Missing arguments become empty strings, which fail the check below and lead to the usage text.
 */
const [command = '', argument = ''] = process.argv.slice(2);
/**
 * Accepts "1007" as well as "host1007", and both give 1007. Any other text gives NaN.
 */
const playerId = Number(/^(?:host)?(\d+)$/.exec(argument)?.[1]);

// The prices come from the product list in the code, so this command works without a database.
if (command === 'prices') {
  console.log([...products].map(([id, { name, price }]) => `${id}\t${price}\t${name}`).join('\n'));
} else {
  // An order needs any non-empty number. The other commands need a player ID, and both NaN and 0
  // are rejected here. An unknown command gives false.
  const isKnown = command === 'order' ? argument : ['player', 'ban', 'unban'].includes(command) && playerId;
  if (!isKnown) exitWith(USAGE);
  const file = join(process.env.DATA ?? 'data', DATABASE);
  // Checked before the database is opened, so that a wrong folder is reported with its path.
  if (!existsSync(file)) exitWith(`${file} doesn't exist. Set DATA to the server's data folder.`);
  // The tool doesn't upgrade the database itself, because a server may be using it. It stops at an
  // outdated one instead.
  const db = new Db(file, { upgrades: false });
  if (db.isOutdated())
    exitWith('The database was created by an earlier version. Start the new server once to upgrade it.');
  if (command === 'player') showPlayer(db, playerId);
  else if (command === 'order') showOrder(db, argument);
  else {
    const isBan = command === 'ban';
    // The result of the update shows whether an account was changed. The ban is stored as 1 and
    // its reversal as 0.
    if (!db.run('UPDATE accounts SET banned = ? WHERE id = ?', Number(isBan), playerId))
      exitWith(`Player ${playerId} not found.`);
    console.log(`${playerId} ${isBan ? 'is banned and will be logged out within seconds' : 'is no longer banned'}.`);
  }
}
