import { Label, type NodeSpec } from '../../../engine';
import { COLOR, label, row } from '../../../ui';
import type { BaseView } from '../../host/baseView';

/** Number of pieces required for each tier of a gear set. */
const STEPS = ['2', '/4', '/6'];
const SUITS = [
  ['lbl_gold', '件金色:'],
  ['lbl_red', '件红色:'],
] as const;
const SIZE = 24;

const step = (name: string, text: string): NodeSpec => label(name, text, { size: SIZE });

export const suitLines = SUITS.map(([name, text]) =>
  row(
    `n_${name}`,
    [
      ...STEPS.map((count, i) => step(`lbl_count${i}`, count)),
      label(name, text, { size: SIZE }),
      ...STEPS.map((_, i) => step(`lbl_value${i}`, '')),
    ],
    { gap: 0, h: 34 },
  ),
);

/**
 * Shows the bonuses of both gear sets. `reached` contains the highest tier that the hero has reached in each set, or -1
 * for none. Only this tier is highlighted.
 */
export function showSuits(view: BaseView, reached: readonly [gold: number, red: number]): void {
  view.gd.gameTool.getSuitTexts().forEach((texts, suit) => {
    const [name, caption] = SUITS[suit];
    const line = view.find(`n_${name}`);
    const part = (name: string): Label => line.findDeep(name)!.getComponent(Label)!;
    const [title, values] = view.gd.gameTool.getSuitSkillStr(texts);
    const text = part(name);
    text.text = caption + title;
    text.node.color = reached[suit] < 0 ? COLOR.soft : COLOR.strong;
    STEPS.forEach((_, i) => {
      part(`lbl_value${i}`).text = values[i] ?? '';
      const color = i === reached[suit] ? COLOR.good : COLOR.soft;
      for (const name of [`lbl_count${i}`, `lbl_value${i}`]) part(name).node.color = color;
    });
  });
}
