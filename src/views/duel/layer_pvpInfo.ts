/*
 * Shows a line-up as six hero slots, a row of pets and two buttons for further details. The data
 * comes from gd.gameTool.pvpRivalInfo, which must be set before the popup opens; the popups for
 * props and for skills use the same object. A hero's details are different: that hero is passed on
 * as an argument. Nodes are numbered by slot, so the index loops in the prefab and in start have
 * to cover the same ranges.
 */
import { Label } from '../../engine';
import { button, card, image, label, node, popup, well, type LayoutProps } from '../../ui';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { PetFigure, petFigure } from '../heroes/petFigure';
import { showPortrait, showTitle } from '../heroes/profile/profileItems';
import { BaseView } from '../host/baseView';
import { shownId } from './ranking';

const HEROES = [0, 1, 2, 3, 4, 5];
const PETS = [0, 1, 2, 3, 4];
const SLOT = { w: 196, h: 262 };

/**
 * Places six slots in two rows of three. Slot 0 is at x = -206, y = 156, and slot 4 is in the
 * middle of the lower row at x = 0, y = -116.
 */
const heroPlace = (i: number): LayoutProps => ({ x: ((i % 3) - 1) * 206, y: i < 3 ? 156 : -116 });

/** Shows the line-up of a rival on a duel ladder, or the player's own. */
export class layer_pvpInfo extends BaseView {
  static readonly prefab = popup({ name: 'layer_pvpInfo', w: 676, h: 1080, title: '查看信息' }, [
    card('n_player', { w: 620, h: 124, y: 360 }, [
      node('n_head', { x: -248, scale: 0.7 }, [image('img_head', null), image('img_frame', null)]),
      label('lbl_rName', '', { style: 'heading', x: -184, y: 22, w: 250, align: 'left' }),
      label('lbl_uid', '', { style: 'note', x: -184, y: -24, w: 250, align: 'left' }),
      node('n_title', { x: 190, scale: 0.9 }, [image('img_title', null)]),
    ]),
    ...HEROES.map((i) =>
      well(`n_hero${i}`, { ...SLOT, ...heroPlace(i) }, [
        heroFigure(`btn_spRole${i}`, { y: -66, scale: 0.78 }),
        label(`lbl_level${i}`, '', { style: 'name', size: 24, x: -88, y: 110, align: 'left' }),
        button(`btn_info${i}`, '详情', { size: 'small', tone: 'blue', y: -96, w: 124, h: 56 }),
      ]),
    ),
    well('n_pets', { w: 620, h: 124, y: -320 }, [
      label('lbl_noPets', '没有带小助手', { style: 'note' }),
      ...PETS.map((i) => petFigure(`btn_spPet${i}`, { y: -48, scale: 0.8 })),
    ]),
    button('btn_buff', '淬炼加成', { x: -150, y: -448, w: 264 }),
    button('btn_propAndCard', '道具与卡牌', { x: 150, y: -448, w: 264 }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
    this.bindBtn(this.find('btn_buff'), this.btn_buff_cb);
    this.bindBtn(this.find('btn_propAndCard'), () => this.gd.open('layer_pvpCardAndProp'));
  }

  override start(): void {
    const { gd } = this;
    // Read without a null check, so opening this popup before a rival has been chosen would throw.
    const { userId, nickname, headpic, avatarFrame, roleTitle, data } = gd.gameTool.pvpRivalInfo!;
    this.find('lbl_rName', Label).text = nickname;
    this.find('lbl_uid', Label).text = shownId(userId);
    showPortrait(gd, this.find('n_head'), headpic, avatarFrame);
    showTitle(gd, this.find('n_title'), roleTitle);
    for (const i of HEROES) {
      // pvpList holds the hero id for each slot, while pvpPlayerInfoList holds the heroes' data in
      // its own order. Looking up by id keeps every hero in his slot. A slot without a match keeps
      // its empty frame and loses its details button.
      const hero = data.pvpPlayerInfoList.find(({ id }) => id === data.pvpList[i]);
      this.find(`btn_info${i}`).active = !!hero;
      if (!hero) continue;
      this.find(`lbl_level${i}`, Label).text = `Lv${hero.level}`;
      // A skin of 0 means none is worn, so the hero's own id selects the figure.
      this.find(`btn_spRole${i}`, HeroFigure).show(hero.curUseSkin || hero.id, hero.weapon_melee[0]);
      // Bound only for occupied slots, so the details popup always receives a hero.
      this.bindBtn(this.find(`btn_info${i}`), () => gd.open('layer_pvpPlayerInfo', hero));
    }
    this.find('lbl_noPets').active = !data.petList.length;
    for (const i of PETS) {
      const figure = this.find(`btn_spPet${i}`, PetFigure);
      // Centres the pets that are present. Three pets stand at -120, 0 and 120, and five reach
      // from -240 to 240.
      figure.node.x = (i - (data.petList.length - 1) / 2) * 120;
      // Every figure is updated; places beyond the end of petList get 0 instead of undefined.
      figure.show(data.petList[i] ?? 0);
    }
  }

  private btn_buff_cb(): void {
    const { gd } = this;
    // The skill popup is not opened while the game is paused. It receives the rival's skill data
    // directly.
    if (!gd.mgr_game.isPause) gd.open('layer_endLessSkillShow', gd.gameTool.pvpRivalInfo!.data.refineSkillInfo);
  }
}
