/**
 * The hands on a hero's gun, the robotic arm with its gun, and the gun of the pets. The game attaches these pictures to
 * the figures.
 */
import { WORLD_SCALE, type Shades } from '../rig';
import type { Picture } from '../source';
import { darken, lighten, ellipse, path, rect } from '../shapes';
import { skinOf } from './face';
import { gunHands, roboticGunArm } from './hands';
import { shadesOf, type HeroLook } from './looks';

const gunHandPicture = (name: string, w: number, h: number, density: number, svg: () => string): Picture => ({
  path: `img/weapon/${name}`,
  bundle: 'async',
  atlas: 'hands',
  w,
  h,
  density,
  overflow: true,
  svg,
});

/** The hands that hold a gun. They are drawn at world size because the gun's node cancels the scale of the figure. */
const hands = (id: number, look: HeroLook): Picture => {
  const skin = skinOf(look.face);
  const sleeve: Shades = look.bareArms ? skin : shadesOf(look.sleeves ?? look.top);
  return gunHandPicture(`roleHand_${id}`, 60, 32, 3.5, () => {
    const drawn = gunHands(sleeve, look.gloves ? shadesOf(look.gloves) : skin);
    return `<g transform="translate(30 16) scale(${WORLD_SCALE})">${drawn}</g>`;
  });
};

/** The gun on the dog's back, which other armed pets use as well. It points left. */
const dogGun = (): string =>
  ellipse(25, 25, 11, 9, '#3c4458') +
  rect(10, 6, 30, 18, '#4fb0f0', 7) +
  rect(10, 6, 30, 6, lighten('#4fb0f0', 0.5), 3) +
  rect(2, 9, 14, 12, '#5c667c', 4) +
  rect(2, 9, 14, 4, '#8d97ad', 2) +
  rect(0, 7, 5, 16, '#343c50', 2.5) +
  path('M30 6q0 -5 5 -5h4v6z', darken('#4fb0f0', 0.3)) +
  ellipse(30, 15, 4.4, 4.4, '#ffd24a');

export const gunHandPictures = (looks: [number, HeroLook][]): Picture[] => [
  ...looks.map(([id, look]) => hands(id, look)),
  ...looks
    .filter(([, look]) => look.hasRoboticArm)
    .map(([id]) =>
      gunHandPicture(`roleHand2_${id}`, 110, 120, 2, () => `<g transform="translate(55 60)">${roboticGunArm()}</g>`),
    ),
  gunHandPicture('petHand_3', 50, 36, 3, dogGun),
];
