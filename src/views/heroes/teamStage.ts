import type { Node, NodeSpec } from '../../engine';
import { COLOR, label, node, sprite, well } from '../../ui';
import type { BaseView } from '../host/baseView';
import { HeroFigure, heroFigure } from './heroFigure';

/** Layouts in a single row: `FOUR_PLACES` for the party, and `SIX_PLACES` for other teams. */
const FOUR_PLACES = { x: [-215, -73, 73, 215], pedestal: 1, figure: 0.8 };
const SIX_PLACES = { x: [-236, -138, -42, 52, 150, 245], pedestal: 0.7, figure: 0.55 };
/** Layout in two rows, as in battle. The first three slots are the front row, which faces the enemy. */
const TWO_ROWS = { ...SIX_PLACES, x: [78, 167, 256, -256, -167, -78] };
const PLACES = SIX_PLACES.x.map((_, i) => i);
/** Vertical position of the ground, relative to the middle of the stage. */
const GROUND_Y = -73;
/** Length of a lying figure. */
const LYING_LENGTH = 176;

/**
 * Full figures of heroes, side by side on a stage of 640 x 238. `hasRows` adds labels for the front and back rows, and
 * for heroes without a gun.
 */
export const teamStage = (y: number, hasRows = false): NodeSpec[] => [
  well('n_stage', { w: 640, h: 238, y }, [
    label('lbl_empty', '点下面的人物，让他上场', { y: 24, active: false }),
    ...(hasRows ? [label('lbl_back', '后排', { x: -167, y: 98 }), label('lbl_front', '前排', { x: 167, y: 98 })] : []),
  ]),
  ...PLACES.map((i) => node(`n_spRole${i}`, { y: y + GROUND_Y, w: 128, h: 40, active: false }, [], [sprite('round')])),
  ...PLACES.map((i) => heroFigure(`btn_spRole${i}`, { y: y + GROUND_Y + 3, w: 84, h: 205, active: false })),
  ...(hasRows
    ? PLACES.map((i) =>
        label(`lbl_noGun${i}`, '没有枪', { x: TWO_ROWS.x[i], y: y - 101, size: 24, color: COLOR.bad, active: false }),
      )
    : []),
];

/** Shows the heroes and reports taps on them. */
export class TeamStage {
  private readonly pedestals: readonly Node[];
  private readonly figures: readonly HeroFigure[];
  private readonly lbl_empty: Node;
  private slots = SIX_PLACES;
  private doFallenFight = false;

  constructor(
    private readonly view: BaseView,
    onTap: (slot: number) => void,
  ) {
    this.pedestals = PLACES.map((i) => view.find(`n_spRole${i}`));
    this.figures = PLACES.map((i) => view.find(`btn_spRole${i}`, HeroFigure));
    this.lbl_empty = view.find('lbl_empty');
    this.figures.forEach(({ node }, i) => view.bindBtn(node, () => onTap(i), undefined, { noScale: true }));
  }

  useFourPlaces(): void {
    this.slots = FOUR_PLACES;
  }
  /** Arranges the heroes in a front row and a back row. Only for stages created with `hasRows`. */
  useTwoRows(): void {
    this.slots = TWO_ROWS;
  }

  /** Shows dead heroes standing, like all others. Used for duels, because dead heroes can fight in them. */
  letFallenFight(): void {
    this.doFallenFight = true;
  }

  /**
   * Shows the heroes with these uids. `undefined` leaves a place empty. Dead heroes lie on the ground, unless
   * `letFallenFight` has been called.
   */
  show(uids: readonly (number | undefined)[]): void {
    const { x, pedestal, figure } = this.slots;
    this.lbl_empty.active = uids.every((uid) => uid === undefined);
    x.forEach((at, i) => {
      const uid = uids[i];
      const { node } = this.figures[i];
      Object.assign(this.pedestals[i], { active: true, x: at, scale: pedestal });
      Object.assign(node, { active: uid !== undefined, x: at, scale: figure });
      if (uid !== undefined) {
        const isFallen = !this.doFallenFight && this.view.gd.heroOf(uid).hp <= 0;
        this.figures[i].showHero(uid);
        this.figures[i].lay(isFallen);
        if (isFallen) node.x += (LYING_LENGTH * figure) / 2;
      }
      if (this.slots === TWO_ROWS)
        this.view.find(`lbl_noGun${i}`).active = uid !== undefined && !this.view.gd.heroOf(uid).weapon_lr;
    });
  }
}
