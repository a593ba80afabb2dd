/*
 * Feeds the battle pass's own data into the page inherited from `PassPage`. Levels and progress
 * are read from the game data, and claims go to `claimBattlePass`, after a video if one of the
 * chosen rewards requires it. Paid tracks aren't bought here: their buttons open
 * `ui_activePassCheck`. The position in `PAID_TRACKS` links a button, its product and the index
 * given to that pop-up, so all three must keep the same order.
 */
import { claimBattlePass } from '../../center/actions/offers';
import type { ActionResult } from '../../center/actions/result';
import { OFFERS } from '../../center/offers/table';
import type { TrackPlace, TrackStep } from '../../center/rewardTracks';
import { enums } from '../../configs';
import { Label } from '../../engine';
import { button, node } from '../../ui';
import { PassPage, passParts } from '../heroes/passes/passPage';
import { PASS_PAGES_TOP } from './passLayout';
import { showPrice } from './checkout';

/**
 * The two paid tracks. `name` and `text` belong to the button, and `column` contains the heading and position of the
 * column.
 */
const PAID_TRACKS = [
  { name: 'btn_speical', text: '特殊通行证', column: ['特殊', 68] },
  { name: 'btn_super', text: '超级通行证', column: ['超级', 232] },
] as const;

/** The battle pass, which awards points for spending fuel on sorties and sweeps. */
export class pre_passCheck extends PassPage {
  static readonly prefab = node(
    'pre_passCheck',
    {},
    passParts(
      PASS_PAGES_TOP,
      PAID_TRACKS.map(({ name, text }, i) =>
        button(name, text, { x: i ? 172 : -172, w: 320, h: 104, price: { text: '' } }),
      ),
      PAID_TRACKS.map(({ column }) => column),
    ),
  );

  override onLoad(): void {
    super.onLoad();
    PAID_TRACKS.forEach(({ name }, index) => this.bindBtn(this.find(name), () => this.buyTrack(index)));
  }

  override start(): void {
    this.find('lab_passCheckLevel', Label).text = `第${this.gd.netData.passCheckInfo?.id ?? 1}期`;
    super.start();
  }

  protected steps(): readonly TrackStep[] {
    return this.gd.battlePassLevels();
  }
  protected progress(): { level: number; pointNum: number; pointsPerLevel: readonly number[] } {
    // Without pass data, the page gets level 0, no points and an empty list.
    const { level = 0, pointNum = 0, pointInfo: pointsPerLevel = [] } = this.gd.netData.passCheckInfo ?? {};
    return { level, pointNum, pointsPerLevel };
  }
  protected firstClaimable(): number {
    return this.gd.getCanGetLevel();
  }

  protected claimPlaces(places: readonly TrackPlace[], done: () => void): ActionResult {
    const { gd } = this;
    const levels = gd.battlePassLevels();
    // Goals count from 1, so goal 3 reads `levels[2]`. Track 0 reads the free list, other tracks
    // the paid one. A single match makes the whole batch wait for one video.
    const needsVideo = places.some(({ track, goal }) => {
      const { free, paid } = levels[goal - 1];
      return (track ? paid : free).some((one) => one.byVideo);
    });
    if (!needsVideo) return claimBattlePass(gd, places, done);
    const { curLayerName, videoPoint } = enums;
    gd.ad.showVideo(curLayerName.layerPassCheckItem, videoPoint.getPassCheckReward, (isSeen) => {
      // A successful claim has been handed `done`, so it is called here only after an unfinished
      // video or a refused claim.
      if (!isSeen || !claimBattlePass(gd, places, done).ok) done();
    });
    // Returned before the video ends, so it only means that the attempt has begun.
    return { ok: true };
  }

  protected showButtons(): void {
    const { gd } = this;
    OFFERS.battlePass.products.forEach((product, index) => {
      showPrice(this, this.find(PAID_TRACKS[index].name), product, OFFERS.battlePass.isOwned!(gd, product, index));
    });
  }

  /**
   * The buttons pass 0 or 1, counting paid tracks only, whereas track 0 in `claimPlaces` is the
   * free one.
   */
  protected override buyTrack(trackIndex: number): void {
    this.gd.open('ui_activePassCheck', trackIndex);
  }
}
