import { openCrate, giveFirstKey } from '../../center/actions/crates';
import { CRATES } from '../../center/gameTool/crates';
import { defines, enums, type TopValueType } from '../../configs';
import { component, input, Label, Skeleton, Sprite, type Node, type NodeSpec } from '../../engine';
import type { DrawRevealEntry } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import {
  button,
  card,
  COLOR,
  HEADER,
  label,
  list,
  node,
  pill,
  row,
  screen,
  setAvailableLook,
  refreshLayout,
  type ButtonOptions,
} from '../../ui';
import { BaseView } from '../host/baseView';
import { balance } from '../hud/top/balance';
import { showFailure } from '../shop/showFailure';

const { guide, tipStr, topValueType: item } = enums;

/** Number of the catalogue with the finest gear. Numbers 1 to 4 are the catalogues of the crates. */
const FINEST_CATALOGUE = 5;

interface CrateCard {
  crate: number;
  name: string;
  title: string;
  color: number;
  /** The advantage over the other crate that opens with the same key. */
  advantage?: string;
  /**
   * Labels with the number of draws until a good result is guaranteed. Each entry contains the label's name and the
   * text after the number.
   */
  tips: readonly (readonly [name: string, text: string])[];
}
const CRATE_CARDS: readonly CrateCard[] = [
  {
    crate: 1,
    name: 'normal',
    title: '普通物资箱',
    color: COLOR.fresh,
    tips: [['lbl_gachaTip_normal', '次后必出精良装备']],
  },
  {
    crate: 2,
    name: 'jy',
    title: '军用物资箱',
    color: COLOR.cool,
    tips: [['lbl_gachaTip_jy', '次后必出优秀装备']],
  },
  {
    crate: 3,
    name: 'super',
    title: '超级物资箱',
    color: 0xeadcfb,
    advantage: '紫色装备最多',
    tips: [['lbl_gachaTip_super', '次后必出史诗装备']],
  },
  {
    crate: 4,
    name: 'perfect',
    title: '至臻物资箱',
    color: COLOR.sunny,
    advantage: '金色和至臻装备最多',
    tips: [
      ['lbl_gachaTip_perfect', '次后必出史诗装备'],
      ['lbl_gachaTip_perfect2', '次后必出至臻史诗装备'],
    ],
  },
];

const CARD = { w: 338, h: 446 };

/**
 * Simple crates have a single button, which opens ten crates if the player has ten keys. Other crates have separate
 * buttons for one and ten.
 */
const crateButtons = ({ crate, name }: CrateCard): readonly { button: string; crate: number; wantsTen: boolean }[] =>
  CRATES[crate].opensTenAtOnce
    ? [{ button: `btn_gacha_${name}`, crate, wantsTen: false }]
    : [1, 10].map((n) => ({ button: `btn_gacha_${name}${n}`, crate, wantsTen: n === 10 }));
const CRATE_BUTTONS = CRATE_CARDS.flatMap(crateButtons);

const crateButton = (name: string, layout: ButtonOptions): NodeSpec =>
  button(name, '买一个', {
    ...layout,
    h: 96,
    y: -160,
    price: { icon: 'img/item/img_item_5', text: '', name: 'lbl_cost', iconName: 'img_cost' },
  });

const crateCard = (kind: CrateCard): NodeSpec => {
  const buttons = crateButtons(kind);
  return card(`n_box${kind.crate}`, { ...CARD, color: kind.color }, [
    label('lbl_boxName', kind.title, { style: 'heading', y: 188, x: -24, w: 250 }),
    button(`btn_atlas_${kind.crate}`, '图鉴', { size: 'small', w: 76, h: 54, x: 120, y: 186 }),
    ...(kind.advantage ? [label('lbl_advantage', kind.advantage, { style: 'note', y: 150, w: CARD.w - 24 })] : []),
    node(`sp_box${kind.crate}`, { y: -22, scale: 0.72 }, [], [component(Skeleton)]),
    ...kind.tips.map(([name], i) =>
      label(name, '', { size: 22, w: CARD.w - 24, y: -60 - 28 * i + 14 * (kind.tips.length - 1) }),
    ),
    ...buttons.map(({ button: name }, i) =>
      buttons.length > 1 ? crateButton(name, { w: 154, x: i ? 80 : -80 }) : crateButton(name, { w: 250 }),
    ),
  ]);
};

/** Scales down a price that is wider than its button. Some players have thousands of keys. */
function shrinkToFit(button: Node, price: Node): void {
  refreshLayout(price);
  price.scale = Math.min(1, (button.width - 16) / price.width);
}

const KEYS: readonly (readonly [name: string, type: TopValueType])[] = [
  ['buleKey', item.blueKey],
  ['purpleKey', item.purpleKey],
  ['goldKey', item.goldKey],
];

/** Opens supply crates with gear in exchange for keys or gems. */
export class ui_weaponWorkshop extends BaseView {
  static readonly prefab = screen({ name: 'ui_weaponWorkshop', title: '装备工坊' }, [
    row(
      'n_keys',
      [
        ...KEYS.map(([name, type]) =>
          pill(`lbl_${name}`, `img/item/img_item_${type}`, { w: 130, iconName: `img_${name}` }),
        ),
        balance('lbl_gem', item.gem, { w: 150 }),
        button(`btn_atlas_${FINEST_CATALOGUE}`, '极品', { size: 'small', w: 96, h: 54 }),
      ],
      { top: HEADER + 16, h: 56, gap: 8 },
    ),
    list(
      'n_scrMap',
      { w: 720, top: HEADER + 80, bottom: 0, columns: 2, cell: CARD.w, gap: 14, fillHeight: true },
      CRATE_CARDS.map(crateCard),
    ),
  ]);

  /** Whether the player can open a crate. False while a reveal is loading or opening. */
  private isCanClick = true;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    input.multiTouch = false;
    this.on('onPurchasesChange', this.updateKeyNum);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    for (const crate of [...CRATE_CARDS.map((kind) => kind.crate), FINEST_CATALOGUE]) {
      this.bindBtn(this.find(`btn_atlas_${crate}`), () => this.btn_atlas_cb(crate));
    }
    for (const { button: name, crate, wantsTen } of CRATE_BUTTONS) {
      this.bindBtn(this.find(name), () => this.btn_gacha_cb(crate, wantsTen));
    }
    for (const { crate } of CRATE_CARDS) {
      const body = this.find(`sp_box${crate}`, Skeleton);
      this.gd.mgr_res.getSpineByCb(`chest${crate}`, (chest) => chest && this.valid && (body.data = chest), 'ui/');
    }
    this.gd.mgr_res.loadResPb('layer_gachaEffect', () => {});
  }

  override start(): void {
    this.guide();
    this.updateGachaTip();
    this.updateKeyNum();
    // Resets the daily count of free draws for watching videos. The save still contains this count, although no screen
    // currently offers such draws.
    this.gd.resetFreeVideoGacha();
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  /** Gives the player the first key and, in the tutorial, shows how to use it. */
  private guide(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    const isTutorial = mgr_game.curGuideIndex === guide.game1;
    if (!giveFirstKey(gd) || !isTutorial) return;
    refreshLayout(this.find('n_scrMap'));
    mgr_game.guideMaskPos[guide.game2] = this.find('btn_gacha_normal').toWorld(0, 0);
    mgr_game.inGuide(guide.game2);
    mgr_game.guideMaskPos[guide.game4] = this.find('btn_close').toWorld(0, 0);
  }

  /** Calls `then` when the reveal is loaded. The player must not spend a key before the result can be shown. */
  private waitForReveal(then: () => void): void {
    this.isCanClick = false;
    this.gd.mgr_res.loadResPb('layer_gachaEffect', (reveal) => {
      if (!this.valid) return;
      this.isCanClick = true;
      if (reveal) then();
      else this.showTip(tipStr.waitLoading);
    });
  }

  private updateGachaTip(): void {
    const { netData } = this.gd;
    for (const { crate, tips } of CRATE_CARDS) {
      const left = [defines.gachaMaxReward[crate - 1] - netData.gachaNum[crate - 1]];
      left.push(defines.gachaPerfectMaxReward - netData.gachaPerfectNum);
      tips.forEach(([name, text], i) => (this.find(name, Label).text = left[i] + text));
    }
  }

  private updateKeyNum(): void {
    const { gd } = this;
    const ownedOf = (type: TopValueType): string => getBigNumString(gd.getTopValueNumByType(type));
    for (const [name, type] of KEYS) this.find(`lbl_${name}`, Label).text = ownedOf(type);
    for (const { button: name, crate, wantsTen } of CRATE_BUTTONS) {
      const { item: type, amount, n } = gd.gameTool.getCratePrice(crate, wantsTen);
      const part = (child: string): Label => this.find(name).findDeep(child)!.getComponent(Label)!;
      part('lbl').text = n > 1 ? '买十个' : '买一个';
      part('lbl_cost').text = type === item.gem ? amount : `(${ownedOf(type)}/${amount})`;
      gd.gameTool.getImgByMaterial(type, this.find(name).findDeep('img_cost')!.getComponent(Sprite)!);
      setAvailableLook(this.find(name), gd.getTopValueNumByType(type) >= amount);
      shrinkToFit(this.find(name), this.find(name).getChildByName('n_cost')!);
    }
  }

  private btn_gacha_cb(crate: number, wantsTen: boolean): void {
    const { gd } = this;
    if (!this.isCanClick) return;
    if (!gd.mgr_res.getLayer('layer_gachaEffect')) {
      this.waitForReveal(() => this.btn_gacha_cb(crate, wantsTen));
      return;
    }
    const result = openCrate(gd, crate, wantsTen);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    this.isCanClick = false;
    this.updateKeyNum();
    if (result.drawn.length) this.reveal(result.drawn, crate);
    else this.onDrawn();
  }

  private reveal(drawn: readonly DrawRevealEntry[], crate: number): void {
    const onShown = (): void => this.onDrawn();
    this.gd.open('layer_gachaEffect', drawn, crate).onOpen(onShown).onFail(onShown);
  }

  private onDrawn(): void {
    this.updateGachaTip();
    this.scheduleOnce(() => (this.isCanClick = true), 0.1);
  }

  private btn_atlas_cb(crate: number): void {
    if (this.gd.mgr_game.curGuideIndex !== null) return;
    this.gd.open('layer_atlas', crate === FINEST_CATALOGUE ? 'finest' : crate);
  }

  private btn_close_cb(): void {
    const { mgr_game } = this.gd;
    const { curGuideIndex: step } = mgr_game;
    // In the tutorial, the player can't leave before opening the first crate.
    if (step === guide.game2 || step === guide.game3) return;
    if (step === guide.game4) {
      mgr_game.doneGuide(guide.game4);
      mgr_game.inGuide(guide.game5);
    }
    mgr_game.resumeGame();
    this.closeSelf();
  }
}
