/** Pictures that belong to a single screen, and a list of pictures that the code requests by name. */
import { pictureVariants } from '../../src/ui/picture-variants';
import type { Picture, SkeletonSource } from '../source';
import { battle } from './battle';
import { boxes } from './boxes';
import { cards } from './cards';
import { drawEvents } from './draw-events';
import { modes } from './modes';
import { ranks } from './ranks';
import { treasure } from './treasure';

export const pictures: Picture[] = [...ranks, ...battle, ...boxes, ...treasure, ...cards, ...modes, ...drawEvents];
export const skeletons: SkeletonSource[] = [];

const numbered = (first: number, last: number, path: string): string[] =>
  Array.from({ length: last - first + 1 }, (_, i) => `${path}${first + i}`);

/** Pictures that the code requests by name. The build fails if one of them is missing. */
export const requiredPictures: string[] = [
  ...[
    ...['img_dagou', 'img_xygou', 'img_hongdian', 'img_stub', 'color_default'].map((name) => `ui/${name}`),
    ...['img_bqshangzhen', 'img_gongzuoz', 'img_zhenwang', 'img_fangshouzb'].map((name) => `ui/${name}`),
    ...['img_exit', 'img_exit2', 'img_ruTp', 'img_chuTp', 'img_yindibtfangshou'].map((name) => `ui_world/${name}`),
    ...numbered(6, 12, 'bullet/bullet_'),
    'bullet/monBullet_21',
    ...numbered(1, 4, 'atkWarnTip/img_biaoshi'),
    ...[0, 1000, 1001].map((id) => `ui_bossHp/img_bossHp_${id}`),
    'weapon/petHand_3',
    'roleSkillUi/img_ui_zhiliao',
    ...numbered(0, 7, 'ui_frame/frame_'),
    ...numbered(0, 6, 'ui_frame/xinpFrame_'),
    ...numbered(1, 7, 'ui_frame/img_pzbqian_'),
    ...numbered(1, 6, 'ui_frame/img_item_pro_'),
    ...numbered(1, 3, 'prop/daojFrame_'),
    ...numbered(1, 6, 'cuiliancao/cuilianp_'),
    'item/img_item_52',
    ...numbered(1, 3, 'ui_roleHead/roleHead_'),
    ...numbered(1, 3, 'ui_roleHead/roleHeadx_'),
    ...numbered(0, 4, 'ui_roleHead/img_rwbiao_'),
    ...numbered(1, 3, 'ui_roleHead/img_btdi_'),
    'roleTitle/roleTitle_0',
  ].map((path) => `img/${path}`),
  // Variants that screens select at run time.
  ...Object.values(pictureVariants).flatMap((fields) => Object.values(fields).flat()),
];
