/** What hangs on a hero's or a pet's bones beside the weapons: hands on the gun, the third arm, the pets' gun. */
import { WORLD_SCALE, type Shades } from '../rig';
import type { Picture } from '../source';
import { darken, lighten, ellipse, path, rect } from '../shapes';
import { skinOf } from './face';
import { gunHands, steelArm } from './hands';
import { tone, type HeroLook } from './looks';

const held = (name: string, w: number, h: number, density: number, svg: () => string): Picture => ({
  path: `img/weapon/${name}`,
  bundle: 'async',
  page: 'hands',
  w,
  h,
  density,
  overflow: true,
  svg,
});

/** Guns are as large as the world wants them, so their node undoes the figure's scale, and the hands are drawn for that. */
const hands = (id: number, look: HeroLook): Picture => {
  const skin = skinOf(look.face);
  const sleeve: Shades = look.bare ? skin : tone(look.sleeves ?? look.top);
  return held(`roleHand_${id}`, 60, 32, 3.5, () => {
    const drawn = gunHands(sleeve, look.gloves ? tone(look.gloves) : skin);
    return `<g transform="translate(30 16) scale(${WORLD_SCALE})">${drawn}</g>`;
  });
};

/** Small enough for a dog, loud enough for the street; points left. */
const petGun = (): string =>
  ellipse(25, 25, 11, 9, '#3c4458') +
  rect(10, 6, 30, 18, '#4fb0f0', 7) +
  rect(10, 6, 30, 6, lighten('#4fb0f0', 0.5), 3) +
  rect(2, 9, 14, 12, '#5c667c', 4) +
  rect(2, 9, 14, 4, '#8d97ad', 2) +
  rect(0, 7, 5, 16, '#343c50', 2.5) +
  path('M30 6q0 -5 5 -5h4v6z', darken('#4fb0f0', 0.3)) +
  ellipse(30, 15, 4.4, 4.4, '#ffd24a');

export const heldPictures = (looks: [number, HeroLook][]): Picture[] => [
  ...looks.map(([id, look]) => hands(id, look)),
  ...looks
    .filter(([, look]) => look.hasRoboticArm)
    .map(([id]) => held(`roleHand2_${id}`, 110, 120, 2, () => `<g transform="translate(55 60)">${steelArm()}</g>`)),
  held('petHand_3', 50, 36, 3, petGun),
];
