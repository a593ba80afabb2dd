/**
 * The steps that create the current tables in an empty file. `PRAGMA user_version` is the number of steps that have
 * been applied to a file. To change a table, add a step at the end. Never change existing steps.
 *
 * After an update, the operator may have to return to the previous version of the server, which must work with the
 * newer file. A step may therefore only add tables, and columns that can be empty.
 *
 * Values that queries search or count have their own columns. Values that are only read and written as a whole are
 * stored as JSON.
 */
export const schemaSteps: readonly string[] = [
  // These tables may already exist, because some files are older than the steps.
  `
CREATE TABLE IF NOT EXISTS accounts (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  device TEXT NOT NULL UNIQUE,
  session TEXT NOT NULL DEFAULT '',
  banned INTEGER NOT NULL DEFAULT 0,
  username TEXT NOT NULL DEFAULT '',
  profile TEXT NOT NULL DEFAULT '{}',
  created INTEGER NOT NULL
);
-- Ids of deleted accounts. They are never reused, because a phone may still have the save
CREATE TABLE IF NOT EXISTS deleted (id INTEGER PRIMARY KEY);
-- stamp: when the game wrote the save, according to its estimate of the server's time
CREATE TABLE IF NOT EXISTS saves (
  player INTEGER PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
  stamp INTEGER NOT NULL,
  text TEXT NOT NULL
);
CREATE TABLE IF NOT EXISTS used_codes (
  player INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE,
  code TEXT NOT NULL,
  PRIMARY KEY (player, code)
) WITHOUT ROWID;
-- pay_status: 1 if the order is paid. status: 1 if the game has delivered the goods
CREATE TABLE IF NOT EXISTS orders (
  number INTEGER PRIMARY KEY,
  game_order TEXT NOT NULL UNIQUE,
  player INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE,
  product_id TEXT NOT NULL,
  status INTEGER NOT NULL DEFAULT 0,
  pay_status INTEGER NOT NULL DEFAULT 0,
  created INTEGER NOT NULL
);
CREATE INDEX IF NOT EXISTS orders_player ON orders (player);
-- Each player's gains, expenses and balances of valuable resources, as reported by the game: gems, fuel, keys, tickets
CREATE TABLE IF NOT EXISTS resources (
  player INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE,
  key TEXT NOT NULL,
  gained REAL NOT NULL,
  spent REAL NOT NULL,
  remain REAL NOT NULL,
  PRIMARY KEY (player, key)
);
-- Suspicious values reported by the game: impossible amounts, too much top gear, orders that it can't deliver
CREATE TABLE IF NOT EXISTS exceptions (
  number INTEGER PRIMARY KEY,
  player INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE,
  time INTEGER NOT NULL,
  info TEXT NOT NULL
);
CREATE INDEX IF NOT EXISTS exceptions_player ON exceptions (player);
-- Players of the duel ladders. grade: starts at 0. number: the group within the grade. face: the public profile.
-- data: the team as the game sent it. past: the team at the end of the last round, which the player's ghost uses
CREATE TABLE IF NOT EXISTS duelists (
  ladder TEXT NOT NULL,
  player INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE,
  season INTEGER NOT NULL,
  grade INTEGER NOT NULL,
  number INTEGER NOT NULL,
  uploads INTEGER NOT NULL,
  uploadDay INTEGER NOT NULL,
  face TEXT NOT NULL,
  data TEXT NOT NULL,
  past TEXT NOT NULL DEFAULT '',
  PRIMARY KEY (player, ladder)
);
CREATE TABLE IF NOT EXISTS groups (
  ladder TEXT NOT NULL,
  season INTEGER NOT NULL,
  grade INTEGER NOT NULL,
  number INTEGER NOT NULL,
  isFull INTEGER NOT NULL,
  -- The whole group as JSON: members, ranks, fights
  record TEXT NOT NULL,
  PRIMARY KEY (ladder, season, grade, number)
);
CREATE INDEX IF NOT EXISTS groups_free ON groups (ladder, season, grade, number) WHERE NOT isFull;
-- Boards of the score ladder, with the number of closed rounds. Their players are in the table scorers
CREATE TABLE IF NOT EXISTS boards (
  season INTEGER NOT NULL,
  grade INTEGER NOT NULL,
  rounds INTEGER NOT NULL,
  PRIMARY KEY (season, grade)
) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS scorers (
  player INTEGER PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
  season INTEGER NOT NULL,
  grade INTEGER NOT NULL,
  score INTEGER NOT NULL DEFAULT 0,
  lastRank INTEGER NOT NULL DEFAULT 0,
  nickname TEXT, headpic INTEGER, avatarFrame INTEGER, roleTitle INTEGER, data TEXT
);
CREATE INDEX IF NOT EXISTS scorers_board ON scorers (season, grade, score DESC);
-- The bosses of the spring trial, by season
CREATE TABLE IF NOT EXISTS trials (
  season INTEGER PRIMARY KEY,
  days TEXT NOT NULL
);
-- Players of the spring trial
CREATE TABLE IF NOT EXISTS hunters (
  season INTEGER NOT NULL,
  userId INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE,
  damage REAL NOT NULL,
  best REAL NOT NULL,
  tries INTEGER NOT NULL,
  day INTEGER NOT NULL,
  nickname TEXT, headicon INTEGER, avatarFrame INTEGER, roleTitle INTEGER, roleSkinId INTEGER, meleeWid INTEGER,
  PRIMARY KEY (season, userId)
);
`,
  // Orders are kept after the account is deleted, as proof of payment.
  `
CREATE TABLE new_orders (
  number INTEGER PRIMARY KEY,
  game_order TEXT NOT NULL UNIQUE,
  player INTEGER NOT NULL,
  product_id TEXT NOT NULL,
  -- In yuan
  price INTEGER,
  status INTEGER NOT NULL DEFAULT 0,
  pay_status INTEGER NOT NULL DEFAULT 0,
  created INTEGER NOT NULL,
  -- The amount paid, in yuan, and the time of payment. 0 if the shop was free
  paid INTEGER,
  paid_at INTEGER,
  -- The number of the receipt
  pay_order TEXT,
  -- The payment provider's transaction number
  transaction_id TEXT UNIQUE
);
INSERT INTO new_orders (number, game_order, player, product_id, status, pay_status, created)
  SELECT number, game_order, player, product_id, status, pay_status, created FROM orders;
DROP TABLE orders;
ALTER TABLE new_orders RENAME TO orders;
CREATE INDEX orders_player ON orders (player);
-- Refused payments, such as a second payment for the same order
CREATE TABLE refused_payments (
  number INTEGER PRIMARY KEY,
  time INTEGER NOT NULL,
  game_order TEXT NOT NULL,
  player INTEGER,
  product_id TEXT,
  transaction_id TEXT,
  reason TEXT NOT NULL
);
`,
];
