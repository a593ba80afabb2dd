/** Pictures of all decorations, named "dec_N". */
import { layout } from '../../content/world/camp';
import { THINGS, type ThingName } from '../../content/world/things';
import type { Picture } from '../source';
import { furniture } from './furniture';
import { nature, type ThingDrawings } from './nature';
import { street } from './street';
import { vehicles } from './vehicles';
import { yard } from './yard';

/**
 * If two groups define the same name, the one spread later wins.
 */
const drawings: ThingDrawings = { ...nature, ...street, ...vehicles, ...furniture, ...yard };

export function drawThing(name: ThingName): string {
  const draw = drawings[name];
  if (!draw) throw new Error(`no drawing for the decoration "${name}"`);
  return draw(THINGS[name].w, THINGS[name].h);
}

/**
 * Holds types, so it must be asked with a piece's type and not with its key in THINGS.
 */
const inCamp = new Set(Object.values(layout.allDec).map((piece) => piece.type));

/**
 * The camp test comes first, so furniture that stands in the camp goes to the yard atlas.
 */
export const things: Picture[] = (Object.keys(THINGS) as ThingName[]).map((name) => {
  const { type, w, h } = THINGS[name];
  return {
    path: `img/dec_${type}`,
    bundle: 'async',
    w,
    h,
    // Drawn on demand: a missing drawing throws here, not while the list is built.
    svg: () => drawThing(name),
    atlas: inCamp.has(type) ? 'yard' : name in furniture ? 'room' : 'street',
    density: w > 250 ? 1.25 : 1.5,
    overflow: true,
  };
});
