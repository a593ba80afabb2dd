import { drawEventRewards } from '../../center/actions/draws';
import { enums } from '../../configs';
import { component, Label, Skeleton, tween } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { COLOR, image, node } from '../../ui';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';
import { showFailure } from '../shop/showFailure';
import { clearCells, EventDrawScreen, eventDrawScreen, fittedArea } from './draws/eventDrawScreen';

/** The skin that is the event's main prize. */
const SKIN_ID = 1012;
/** Vertical positions of the bag's base and opening. */
const GROUND_Y = -220;
const MOUTH_Y = 130;
/** The bag bursts after `BURST_TIME` seconds, and the animation ends after `SHOW_TIME` seconds. */
const BURST_TIME = 0.75;
const SHOW_TIME = 2.1;
/** Maximum number of rewards that fly out of the bag. The others only appear in the list of rewards. */
const MAX_FLYING = 10;
const COLUMNS = 5;
const SPACING = 124;

/** Lucky bags that the player opens with keys, one or ten at a time. Saves call this event `openBoxTwo`. */
export class layer_openBoxThree extends EventDrawScreen {
  static readonly prefab = eventDrawScreen(
    {
      name: 'layer_openBoxThree',
      event: 'keyDraw',
      title: '新春福袋',
      batch: '连抽10次',
      links: ['btn_sign', 'btn_task', 'btn_shop', 'btn_gift', 'btn_showReward'],
    },
    [
      fittedArea('n_stage', { w: 700, h: 760, maxScale: 1 }, [
        image('img_rays', 'rays', { y: 40, scale: 2.4, color: COLOR.rays, opacity: 150 }),
        heroFigure('sp_body1', { x: -232, y: GROUND_Y - 30, scale: 1.05 }),
        node('sp_body', { x: 40, y: GROUND_Y, scale: 1.3 }, [], [component(Skeleton)]),
        node('n_flying'),
      ]),
    ],
  );

  protected readonly event = 'keyDraw';
  private readonly bag = this.find('sp_body', Skeleton);
  private readonly flying: pre_commonGet[] = [];

  override onLoad(): void {
    super.onLoad();
    const { gd } = this;
    this.bindBtn(
      this.find('btn_gift'),
      () => void (this.isBusy || gd.open('layer_turnTableGIft', enums.eventGifts.keyDraw)),
    );
    this.bindBtn(
      this.find('btn_showReward'),
      () => void (this.isBusy || gd.open('layer_showBoxReward', enums.boxRewards.keyDraw)),
    );
    gd.mgr_res.getSpineByCb('luckyBag', (bag) => void (bag && this.valid && (this.bag.data = bag)), 'ui/');
    tween(this.find('img_rays')).by(24, { angle: -360 }).repeat().start();
  }

  override start(): void {
    this.find('sp_body1', HeroFigure).show(SKIN_ID);
    super.start();
  }

  protected override refresh(): void {
    super.refresh();
    this.find('lab_drawNum', Label).text = `累计抽奖次数:${this.gd.netData.openBoxTwoInfo.drawNum}`;
  }

  protected override draw(): void {
    const result = drawEventRewards(this.gd, this.event, this.isBatch);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    const { won } = result;
    this.playDraw(
      (done) => {
        this.bag.play('open');
        this.scheduleOnce(() => this.burst(won.slice(0, MAX_FLYING)), BURST_TIME);
        this.scheduleOnce(done, SHOW_TIME);
      },
      () => {},
      won,
    );
  }

  /** Makes the rewards fly out of the bag and stay above it, in up to two rows. */
  private burst(rewards: readonly CommonGetDt[]): void {
    rewards.forEach((reward, i) => {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      const inRow = Math.min(rewards.length - Math.floor(i / COLUMNS) * COLUMNS, COLUMNS);
      const x = ((i % COLUMNS) - (inRow - 1) / 2) * SPACING;
      const y = MOUTH_Y + 90 + Math.floor(i / COLUMNS) * SPACING - Math.abs(x) * 0.12;
      this.find('n_flying').addChild(cell.node);
      this.flying.push(cell);
      cell.show({ ...reward }, cellMode.plain);
      cell.node.setPosition(40, MOUTH_Y - 40);
      cell.node.scale = 0.2;
      tween(cell.node)
        .delay(i * 0.03)
        .to(0.22, { x, y: y + 30, scale: 1.1 })
        .to(0.12, { y, scale: 0.95 })
        .start();
    });
  }

  protected override onRewardsSeen(): void {
    clearCells(this.flying);
    this.bag.play('close');
    this.refresh();
  }
}
