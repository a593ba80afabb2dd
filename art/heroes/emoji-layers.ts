/** Splits Fluent Emoji into layers, so that drawings can use a hat without the head or a face without the hair. */
import { emoji } from '../kit';

interface Layers {
  layers: string[];
  defs: string;
}

/**
 * Returns the layers of an emoji from back to front. The ids inside them differ on every call, so a drawing can use the
 * same emoji several times.
 */
export function emojiLayers(name: string): Layers {
  const svg = emoji(name, 0, 0, 32);
  const body = svg.slice(svg.indexOf('>') + 1, svg.lastIndexOf('</svg>'));
  const from = body.lastIndexOf('<defs>');
  const defs = from < 0 ? '' : body.slice(from, body.lastIndexOf('</defs>') + 7);
  const shapes = (from < 0 ? body : body.slice(0, from)).replace(/^<g fill="none">/, '');
  const layers: string[] = [];
  let depth = 0;
  let start = 0;
  for (const tag of shapes.matchAll(/<(\/?)[a-zA-Z]+[^>]*?(\/?)>/g)) {
    if (tag[1]) depth--;
    else if (!tag[2]) depth++;
    if (depth > 0) continue;
    if (depth < 0) break;
    const end = tag.index + tag[0].length;
    layers.push(shapes.slice(start, end));
    start = end;
  }
  return { layers, defs };
}
