/*
 * Shows one floor of pots, built from pooled cells, and lets a tap break one pot or a whole row.
 * `start` first opens a floor that is due, then `fill` creates the pots from the save. `smash`
 * gets the outcome from `breakPots` before it animates anything, so the animation only presents a
 * result that is already decided. After the rewards have been seen, `onRewardsSeen` opens the next
 * floor if it is due and builds the pots again.
 */
import { breakPots, openNextPotFloorIfDue } from '../../center/actions/draws';
import { POTS_PER_FLOOR } from '../../center/events/openBox';
import { enums } from '../../configs';
import { Label, tween } from '../../engine';
import { image, label, node, checkbox } from '../../ui';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { showFailure } from '../shop/showFailure';
import { BELOW_TABS, clearCells, EventDrawScreen, eventDrawScreen, fittedArea } from './draws/eventDrawScreen';
import { POT_SIZE, pre_openBox } from './pre_openBox';

const COLUMNS = 5;
/**
 * `POTS_PER_FLOOR` has to be a multiple of `COLUMNS`, or the prefab gets fewer shelves than `fill`
 * has rows.
 */
const ROWS = POTS_PER_FLOOR / COLUMNS;
const PITCH = { x: 126, y: 156 };
/** The skin that is the event's main prize. */
const SKIN_ID = 1007;
/** The hammer strikes after `STRIKE_TIME` seconds, and the animation ends after `SHOW_TIME` seconds. */
const STRIKE_TIME = 0.1;
const SHOW_TIME = 1;

/**
 * Row 0 gets the largest y. `fill` adds the half pot back, so the pots' positions are centred on y
 * = 0 and the shelves are based half a pot lower.
 */
const shelfY = (row: number): number => ((ROWS - 1) / 2 - row) * PITCH.y - POT_SIZE / 2;

/** Shelves with pots that the player can break. One pot on each floor contains the key to the next floor. */
export class layer_openBox extends EventDrawScreen {
  static readonly prefab = eventDrawScreen(
    {
      name: 'layer_openBox',
      event: 'openBox',
      title: '欢乐砸罐子',
      hasTabs: true,
      links: [{ name: 'btn_floorReward', text: '层数奖励', icon: 'medal' }, 'btn_showReward'],
      footer: [
        // Despite its name, this checkbox doesn't skip anything. If it is checked, a tap breaks a whole row of pots.
        checkbox('btn_skip', '打开一排', { x: -310, y: -52, light: true }),
        label('lab_price', '点罐子就砸，每个 x1', { style: 'light', x: 40, y: -52 }),
        image('img_price', 'img/item/img_item_33', { x: 190, y: -52, w: 48, h: 48 }),
        heroFigure('sp_body', { x: 284, y: -112, scale: 0.86 }),
      ],
    },
    [
      fittedArea('n_stage', { w: 670, h: ROWS * PITCH.y + 20, top: BELOW_TABS, maxScale: 1.08 }, [
        ...Array.from({ length: ROWS }, (_, row) =>
          image('img_shelf', 'img/screens/pot_shelf', { y: shelfY(row) - 12 }),
        ),
        node('n_normContext'),
      ]),
    ],
  );

  protected readonly event = 'openBox';
  protected override readonly hasTabs = true;
  private readonly pots: pre_openBox[] = [];

  override onLoad(): void {
    super.onLoad();
    const { gd } = this;
    // The `||` skips `open` while a draw is playing.
    this.bindBtn(
      this.find('btn_floorReward'),
      () => void (this.isBusy || gd.open('layer_floorReward', enums.milestones.floors)),
    );
    this.bindBtn(
      this.find('btn_showReward'),
      () => void (this.isBusy || gd.open('layer_showBoxReward', enums.boxRewards.pots)),
    );
    // The assignment's value is the new state, so the flag and the tick change together. The flag
    // is kept in `mgr_game`, from which `start` restores the tick.
    this.bindBtn(this.find('btn_skip'), () =>
      this.setChecked('btn_skip', (gd.mgr_game.isOpenMoreBox = !gd.mgr_game.isOpenMoreBox)),
    );
  }

  override start(): void {
    this.setChecked('btn_skip', this.gd.mgr_game.isOpenMoreBox);
    this.find('sp_body', HeroFigure).show(SKIN_ID);
    // The player may have closed the game after finding the key, but before the next floor opened.
    openNextPotFloorIfDue(this.gd);
    // Has to come after the floor change, because `fill` reads the broken pots from the save once
    // and doesn't follow later changes.
    this.fill();
    super.start();
  }

  private fill(): void {
    const { gd, pots } = this;
    clearCells(pots);
    for (let i = 0; i < POTS_PER_FLOOR; i++) {
      const pot = gd.mgr_pool.createN_openBox().getComponent(pre_openBox)!;
      this.find('n_normContext').addChild(pot.node);
      const row = Math.floor(i / COLUMNS);
      // Pot 7 is in row 1 and column 2, so its x is (2 - 2) * 126 = 0. Pot 0 is at x = -252.
      pot.node.setPosition(((i % COLUMNS) - (COLUMNS - 1) / 2) * PITCH.x, shelfY(row) + POT_SIZE / 2);
      // `unLockId` contains the numbers of the broken pots, counted from 1.
      pot.show(gd.netData.openBoxInfo.unLockId.includes(i + 1));
      this.bindBtn(pot.node, () => this.smash(i), undefined, { silent: true });
      // The position in `pots` has to equal `i`, because `smash` finds the pots by the indexes in
      // the result. These count from 0, unlike `unLockId`.
      pots.push(pot);
    }
  }

  protected override refresh(): void {
    super.refresh();
    this.find('lab_drawNum', Label).text = `第${this.gd.netData.openBoxInfo.floorNum}层`;
  }

  private smash(i: number): void {
    // Without this check, a tap during the animation would call `breakPots` again.
    if (this.isBusy) return;
    const result = breakPots(this.gd, i, this.gd.mgr_game.isOpenMoreBox);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    const { pots, won } = result;
    this.playDraw(
      (done) => {
        for (const { pot, prizeKind } of pots) this.pots[pot].smash(prizeKind > 0);
        this.scheduleOnce(() => this.gd.mgr_game.playAudio(enums.audioType.openPot), STRIKE_TIME);
        this.scheduleOnce(done, SHOW_TIME);
      },
      () => {
        // Gives the pots the same look, without animation, that `fill` gives to pots that are
        // already broken.
        for (const { pot } of pots) this.pots[pot].show(true);
      },
      won,
    );
  }

  protected override onRewardsSeen(): void {
    // Copies the number before the floor can change. The comparison below needs the old value.
    const { floorNum } = this.gd.netData.openBoxInfo;
    openNextPotFloorIfDue(this.gd);
    this.refresh();
    // On the same floor the broken pots are already shown, so only a new floor is filled and
    // dropped in.
    if (floorNum === this.gd.netData.openBoxInfo.floorNum) return;
    this.fill();
    for (const { node: pot } of this.pots) {
      const { y } = pot;
      pot.y = y + 60;
      pot.opacity = 0;
      tween(pot).to(0.18, { y, opacity: 255 }).start();
    }
  }

  protected override btn_close_cb(): void {
    // During a draw the pots have to stay, because its callbacks still use `this.pots`.
    if (!this.isBusy) clearCells(this.pots);
    super.btn_close_cb();
  }
}
