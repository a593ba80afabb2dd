import { instantiate, type Node, type NodeSpec } from '../../engine';
import { COLOR, label, node } from '../../ui';

/**
 * Formats text for reading on a phone. "# " starts a heading, and "- " starts a list item. All other lines are
 * paragraphs, which are red if they start with "【".
 */
function paragraphs(text: string, w: number): NodeSpec[] {
  return text
    .split('\n')
    .filter((line) => line.trim())
    .map((line, i) => {
      if (line.startsWith('# ')) {
        const heading = label('lbl', line.slice(2), { style: 'heading', size: 30, align: 'left', x: -w / 2, w });
        return node('n_heading', { w, h: 62, anchorY: 1 }, [{ ...heading, y: -40 }]);
      }
      const isPoint = line.startsWith('- ');
      const inset = isPoint ? 26 : 0;
      const words = label('lbl', isPoint ? line.slice(2) : line, {
        style: 'paragraph',
        size: 27,
        align: 'left',
        wrap: true,
        w: w - inset,
        color: line.startsWith('【') ? COLOR.bad : COLOR.ink,
      });
      const dot = label('lbl', '•', {
        style: 'paragraph',
        size: 27,
        align: 'left',
        x: -inset,
        y: -20,
        color: COLOR.soft,
      });
      return { ...words, name: `lbl_${i}`, x: inset - w / 2, children: isPoint ? [dot] : [] };
    });
}

/** Replaces the contents of a node with formatted text. */
export function showFormattedText(content: Node, text: string, w: number): void {
  for (const child of [...content.children]) child.destroy();
  for (const line of paragraphs(text, w)) content.addChild(instantiate(line));
}
