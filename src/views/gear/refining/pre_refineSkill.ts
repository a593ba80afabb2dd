/*
 * Draws one slot of a refined stat, which either holds a skill, is the next to open, or is still
 * further away. `show` chooses the slot, and `initDate` redraws it from the player's data, so it
 * can be repeated after each change. A tap on the lock changes the data, tells the surrounding
 * pop-up to update its price, and redraws the row. `shine` is separate and is called by the pop-up
 * for newly drawn slots.
 */
import { toggleLock } from '../../../center/actions/refining';
import { LOCKED } from '../../../center/hub/refining';
import { defines } from '../../../configs';
import { component, Label, Skeleton, Sprite } from '../../../engine';
import { card, COLOR, image, label, NAME_COLOR, node, sprite } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { BaseView } from '../../host/baseView';

const PICTURES = pictureVariants.pre_refineSkill;
export const SKILL_ROW = { w: 620, h: 82 };
/** Indices into `lock_imgList`. */
const lockPicture = { open: 0, locked: 1 } as const;

/** A slot of a refined stat, with its skill. The player can lock a slot to keep its skill. */
export class pre_refineSkill extends BaseView {
  static readonly prefab = card('pre_refineSkill', SKILL_ROW, [
    node('sp_shine', { x: -8, opacity: 0 }, [], [component(Skeleton)]),
    image('img_frame', 'star_off', { x: -280, w: 34, h: 34 }),
    label('lab_skillName', '', { x: -250, align: 'left', w: 200 }),
    label('lab_numOrDesc', '', { x: 40, w: 170 }),
    label('lab_percentage', '', { size: 22, x: 138, w: 90 }),
    node(
      'n_lockbg',
      { x: 240, w: 116, h: 58 },
      [
        image('img_status', PICTURES.lock_imgList[0], { x: -34, y: 3, w: 30, h: 30 }),
        label('lbl_desc', '', { style: 'outlined', size: 24, x: 16, y: 3 }),
      ],
      [sprite(PICTURES.bg_imgList[0])],
    ),
    label('lbl_shut', '未开启', { size: 24, x: 240, color: COLOR.soft }),
  ]);

  private readonly n_lockbg = this.find('n_lockbg');
  private readonly img_frame = this.find('img_frame', Sprite);
  private readonly sp_shine = this.find('sp_shine', Skeleton);
  private refineId = 0;
  /**
   * Counts from 1, like the keys of `slotInfo`.
   */
  private refineSkillIndex = 1;

  override onLoad(): void {
    this.bindBtn(this.n_lockbg, this.btn_changeStatus_cb, undefined, { silent: true });
  }

  show(refineId: number, slot: number): void {
    this.refineId = refineId;
    this.refineSkillIndex = slot;
    this.initDate();
  }

  initDate(): void {
    const { gd, refineId, refineSkillIndex } = this;
    const { refineNum, slotInfo } = gd.netData.refineInfo[refineId];
    const slot = slotInfo[refineSkillIndex];
    // A slot that isn't open yet has no `skillId`, so the lookup gives undefined. The rest of the
    // method uses `row` to tell whether there is a skill to show.
    const row = gd.mgr_table.getT_refineSkillConfig()[slot?.skillId];
    // True for the first closed slot, whose predecessor is open. Closed slots after it show no
    // countdown.
    const isNext = !slot && !!slotInfo[refineSkillIndex - 1];
    // The list of thresholds starts with slot 2, so slot 3 reads entry 1. If that is 30 and the
    // stat has been refined 12 times, 18 refinements remain.
    const next = isNext ? `${Math.max(defines.refineLockNum[refineSkillIndex - 2] - refineNum, 0)}次后解锁` : '';
    this.setLine('lab_skillName', row?.name ?? '？？？？？');
    this.setLine('lab_numOrDesc', row ? `+${slot.skillNum}%` : next);
    // Shows how close the value is to the skill's maximum: 12 of 20 gives 60%. Rounding down keeps
    // 19.9 of 20 at 99%, so 100% means that the maximum is reached.
    this.setLine('lab_percentage', row ? `(${Math.floor((slot.skillNum / row.maxRate) * 100)}%)` : '');
    // Without a skill, the frame keeps the picture it already has, at first the empty star of the
    // prefab.
    if (row) gd.gameTool.getRefineFrameImg(slot.raity, this.img_frame);

    const isLocked = slot?.status === LOCKED;
    this.find('lbl_shut').active = !slot;
    this.n_lockbg.active = !!row;
    this.n_lockbg.getComponent(Sprite)!.picture = PICTURES.bg_imgList[isLocked ? 1 : 0];
    this.find('img_status', Sprite).picture = PICTURES.lock_imgList[isLocked ? lockPicture.locked : lockPicture.open];
    // The caption names what a tap will do, not the current state, so a locked slot offers to
    // unlock.
    this.find('lbl_desc', Label).text = isLocked ? '解锁' : '锁定';
  }

  /**
   * Writes a text in the colour of the skill's rarity. A closed slot uses colour 0.
   */
  private setLine(name: string, text: string): void {
    const { slotInfo } = this.gd.netData.refineInfo[this.refineId];
    const line = this.find(name, Label);
    line.text = text;
    line.node.color = NAME_COLOR.onLight[slotInfo[this.refineSkillIndex]?.raity ?? 0];
  }

  private btn_changeStatus_cb(): void {
    // The lock must change before the event is sent, because `layer_refineDetails` responds by
    // calculating the cost from the current locks.
    toggleLock(this.gd, this.refineId, this.refineSkillIndex);
    this.emit('upDateRefineCost');
    this.initDate();
  }

  /** Plays a flash of light for a newly drawn skill. */
  shine(): void {
    const { sp_shine, gd } = this;
    // The slot must be open. An empty one has no rarity to read, and this line would throw.
    const { raity } = gd.netData.refineInfo[this.refineId].slotInfo[this.refineSkillIndex];
    gd.mgr_res.getSpineByCb(
      `citiao_${raity}`,
      (flash) => {
        // The row may be gone by the time the effect has loaded.
        if (!flash || !this.valid) return;
        sp_shine.data = flash;
        // The node starts out transparent in the prefab and becomes visible once it has a skeleton
        // to play.
        sp_shine.node.opacity = 255;
        sp_shine.play('animation');
      },
      'effect/',
    );
  }
}
