import { enums } from '../../../configs';
import { component, Mask, Skeleton, stopTweens, tween, type CompiledSkeleton } from '../../../engine';
import type { DrawRevealEntry } from '../../../libs/payloads';
import { image, label, node, OpeningAnimation, QUALITY_COLOR, ribbon, slideIn, dimmer } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_happyGetEquip } from '../../rewards/pre_happyGetEquip';
import { beam, Beam } from './beam';
import { whenLoaded } from './whenLoaded';

const { audioType, guide } = enums;

/** Upper edge of the chest's front wall. The card rises from behind it. */
const CHEST_EDGE_Y = -104;
const START_Y = -90;
const START_SCALE = 0.3;
const END_Y = 150;
const CHEST_SCALE = 1.5;
const RISE_TIME = 0.2;
const SPEED_UP = 1.5;
const CHESTS = 6;
/**
 * Items of purple quality or better get a beam of light. If the quality is gold or better, the background also glows
 * while the chest opens.
 */
const PURPLE = 4;
const GOLD = 5;

/** Reveals drawn items one after another, each rising from a chest. The items have already been credited. */
export class layer_gachaEffect extends BaseView {
  static readonly prefab = node(
    'layer_gachaEffect',
    {},
    [
      dimmer('n_bg', 250),
      image('img_rays', 'rays', { y: 60, scale: 3.4, opacity: 0 }),
      beam('n_light', { y: -290 }),
      node('sp_box', { y: -300, scale: CHEST_SCALE, active: false }, [], [component(Skeleton)]),
      node(
        'n_mouth',
        { y: CHEST_EDGE_Y, w: 720, h: 1280, anchorY: 0 },
        [node('n_card', { y: -CHEST_EDGE_Y })],
        [component(Mask)],
      ),
      ribbon('img_title', '购买成功，获得:', { w: 520, y: 400, opacity: 0 }),
      label('btn_continue', '点击继续', { style: 'light', size: 30, y: -480, opacity: 0 }),
      node('btn_skip', { w: 180, h: 80, right: 12, top: 24, active: false }, [
        label('lbl_skip', '点击跳过', { style: 'light', size: 30 }),
      ]),
    ],
    [component(OpeningAnimation, { isPanel: true, fixed: ['n_bg'] })],
  );

  override readonly guardsTapsLongerAfterClosing = true;
  private readonly sp_box = this.find('sp_box', Skeleton);
  private readonly mouth = this.find('n_mouth', Mask);
  private readonly img_rays = this.find('img_rays');
  private readonly img_title = this.find('img_title');
  private readonly btn_continue = this.find('btn_continue');
  private readonly btn_skip = this.find('btn_skip');
  private readonly card = this.gd.mgr_pool.createN_happyGetEquip().getComponent(pre_happyGetEquip)!;

  private all: readonly DrawRevealEntry[] = [];
  private queue: readonly DrawRevealEntry[] = [];
  private chest = 1;
  /** Quality of the current item. */
  private quality = 1;

  override onLoad(): void {
    const { card } = this;
    this.find('n_card').addChild(card.node);
    card.node.active = false;
    card.node.setPosition(0, START_Y);
    this.bindBtn(this.find('n_bg'), this.btn_continue_cb, undefined, { noScale: true, silent: true });
    this.bindBtn(this.btn_skip, this.openSummary);
    tween(this.img_rays).by(30, { angle: -360 }).repeat().start();
  }

  /** `chest` is 1 to 4 for gear, and 5 or 6 for props. */
  show(entries: readonly DrawRevealEntry[], chest: number): void {
    this.all = this.queue = entries;
    this.chest = Math.min(chest, CHESTS);
  }

  override start(): void {
    const { mgr_game, mgr_res } = this.gd;
    if (mgr_game.curGuideIndex === guide.game2) {
      mgr_game.doneGuide(guide.game2);
      mgr_game.inGuide(guide.game3);
    }
    const onChestLoaded = (chest: CompiledSkeleton | null): void => {
      if (!this.valid) return;
      this.sp_box.data = chest;
      whenLoaded(this, this.sp_box.node, () => this.showNext());
    };
    mgr_res.withoutRetry(() => mgr_res.getSpineByCb(`chest${this.chest}`, onChestLoaded, 'ui/'));
  }

  /** Reveals the next item, or closes the view if there is none. This also works if the chest's art is missing. */
  private showNext(): void {
    const { sp_box, img_rays, gd } = this;
    const [next, ...later] = this.queue;
    if (!next) {
      this.close();
      return;
    }
    this.queue = later;
    const quality = (this.quality = gd.gameTool.getRewardInfo(next.eType, next.eID).nameColorQuality);
    this.prepareCard(next);
    tween(img_rays)
      .to(0.15, { opacity: 0 })
      .call(() => (img_rays.color = QUALITY_COLOR[quality]))
      .to(0.35, { opacity: quality < GOLD ? 0 : 80 })
      .start();
    sp_box.node.active = true;
    sp_box.node.scale = CHEST_SCALE * 0.86;
    tween(sp_box.node).to(0.1, { scale: CHEST_SCALE }).start();
    sp_box.timeScale = SPEED_UP;
    sp_box.play('open');
    this.scheduleOnce(this.rise, sp_box.clipLength('open') / SPEED_UP);
  }

  /** Fills the card with the next item. The previous item flies away first. */
  private prepareCard({ eType, eID, eUID: count }: DrawRevealEntry): void {
    const { card } = this;
    const { node } = card;
    const fill = (): void => {
      node.active = false;
      node.opacity = 255;
      // `true` means that the card is shown alone on a dark background.
      card.show(eType, eID, true, count);
    };
    if (!node.active) fill();
    else
      tween(node)
        .to(0.12, { y: END_Y + 90, opacity: 0 })
        .call(fill)
        .start();
  }

  private rise(): void {
    const { sp_box, gd, quality } = this;
    const { node } = this.card;
    tween(this.img_rays)
      .to(0.2, { opacity: 60 + 20 * quality })
      .start();
    if (quality >= PURPLE) this.find('n_light', Beam).shine(QUALITY_COLOR[quality]);
    if (quality >= GOLD) gd.mgr_game.playAudio(audioType.jinbis);
    gd.mgr_game.playAudio(audioType.baoxiang);
    this.mouth.enabled = true;
    node.active = true;
    node.scale = START_SCALE;
    node.y = START_Y;
    tween(node)
      .to(RISE_TIME, { y: END_Y, scale: 1.5 })
      .call(() => {
        // From now on, the card's glow may extend below the chest's edge.
        this.mouth.enabled = false;
        sp_box.timeScale = 1;
        sp_box.play('stay', true);
        this.showHints(true);
      })
      .to(0.1, { scale: 1.3 })
      .start();
  }

  private showHints(isShown: boolean): void {
    const { img_title, btn_continue, btn_skip, node } = this;
    btn_continue.opacity = isShown ? 255 : 0;
    btn_skip.active = isShown && this.all.length > 1;
    if (isShown) {
      stopTweens(img_title);
      img_title.opacity = 255;
      slideIn([img_title, btn_continue, btn_skip], node);
    } else tween(img_title).to(0.12, { opacity: 0 }).start();
  }

  private btn_continue_cb(): void {
    if (!this.btn_continue.opacity) return;
    this.gd.mgr_game.playAudio(audioType.btnVoice);
    if (this.all.length === 1) this.close();
    else if (!this.queue.length) this.openSummary();
    else {
      this.showHints(false);
      this.showNext();
    }
  }

  /** Lists all drawn items, including those that the player skipped. */
  private openSummary(): void {
    this.gd.open('layer_happyGet', this.all).onOpen(() => this.valid && this.close());
  }

  private close(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.curGuideIndex === guide.game3) {
      mgr_game.doneGuide(guide.game3);
      mgr_game.inGuide(guide.game4);
    }
    stopTweens(this.card.node);
    this.card.node.active = true;
    this.card.closeMySelf();
    this.closeSelf();
  }
}
