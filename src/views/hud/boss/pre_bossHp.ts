/*
 * Draws one health bar with an icon and the current and maximum health as text. `show` ties the
 * bar to one id and picks its art, then later `onUpdateBossHp` events with that id redraw it.
 */
import { Label, ProgressBar, Sprite } from '../../../engine';
import type { BossHpInfo } from '../../../libs/payloads';
import { getBigNumString } from '../../../libs/tool/values';
import { bar, image, node } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { BaseView } from '../../host/baseView';

/** `curType` of a building that the player defends. Its health bar has a different colour. */
const DEFENDED_BUILDING = 0;
export const BOSS_BAR = { w: 460, h: 52 } as const;

/** Health bar of a boss or a defended building. Duels use `DuelStatus` instead. */
export class pre_bossHp extends BaseView {
  static readonly prefab = node('pre_bossHp', BOSS_BAR, [
    bar('n_life', { x: 24, w: 412, h: 30, fill: 'img_hp', color: 0xffffff, label: ['lbl_hpNum', ''] }),
    image('img_head', null, { x: -200, scale: 0.68 }),
  ]);

  private readonly healthBar = this.find('n_life', ProgressBar);
  private readonly img_head = this.find('img_head', Sprite);
  private readonly lbl_hpNum = this.find('lbl_hpNum', Label);
  curId = '';

  show(info: BossHpInfo): void {
    const { gd } = this;
    const { img_hpList } = pictureVariants.pre_bossHp;
    // Must be set before the direct `onUpdateBossHp` call below, which ignores data whose id
    // differs from `curId`.
    this.curId = info.curId;
    this.find('img_hp', Sprite).picture = img_hpList[info.curType === DEFENDED_BUILDING ? 1 : 0];
    gd.gameTool.getBossHpIconImg(info.curType, this.img_head);
    this.on('onUpdateBossHp', this.onUpdateBossHp);
    this.onUpdateBossHp(info);
  }

  private onUpdateBossHp({ curId, curHp, maxHp }: BossHpInfo): void {
    // The event is shared, and `DuelStatus` also listens to it, so each bar picks out its own id.
    if (curId !== this.curId) return;
    // Rounding up keeps a survivor from showing 0: health of 0.3 counts as 1, while -5 counts as
    // 0.
    this.lbl_hpNum.text = [curHp, maxHp].map((hp) => getBigNumString(Math.ceil(Math.max(hp, 0)))).join('/');
    this.healthBar.progress = curHp / maxHp;
  }
}
