/** Checks the merge chains of gear and chips. Three copies of a piece merge into the next one. */
import type { TableChecker } from './check';

interface Piece {
  quality: number;
  type?: number;
  nextEquip?: number;
  nextSlug?: number;
}

/**
 * Each table is paired with the field that holds the id of its next piece. `as const` keeps the
 * field names as literal types, without which `next` couldn't index a Piece.
 */
const CHAINS = [
  ['gameCfg_weaponInfo', 'nextEquip'],
  ['gameCfg_armorInfo', 'nextEquip'],
  ['gameCfg_beltInfo', 'nextEquip'],
  ['gameCfg_helmetInfo', 'nextEquip'],
  ['gameCfg_ornamentInfo', 'nextEquip'],
  ['gameCfg_slugInfo', 'nextSlug'],
] as const;

export function checkMergeChains(checker: TableChecker): void {
  for (const [table, next] of CHAINS) {
    const rows = checker.rows<Piece>(table);
    for (const [id, piece] of Object.entries(rows)) {
      const to = piece[next];
      // Zero or no value marks the end of a chain.
      if (!to) continue;
      const check = checker.checkFor(`${table}[${id}]`);
      check.row(table, to);
      const result = rows[to];
      // check.row() has already reported the absent row.
      if (!result) continue;
      check.assert(result.quality >= piece.quality, `merges into ${table}[${to}], which is of lower quality`);
      check.assert(result.type === piece.type, `merges into ${table}[${to}], which is another kind of weapon`);
      let end = to;
      // Stops at the end of the chain, back at this piece, or after 100 steps. The limit matters
      // when the walk enters a circle that leaves this piece out: with 1→2→3→2, piece 1 passes,
      // while 2 and 3 are reported.
      for (let n = 0; rows[end]?.[next] && end !== Number(id) && n < 100; n++) end = rows[end][next]!;
      check.assert(end !== Number(id), 'is part of a circular merge chain');
    }
  }
}
