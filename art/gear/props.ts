/** Pictures of battle props and their shards, and icons of the refining screen. */
import { propInfo } from '../../content/gear/props';
import { refine } from '../../content/gear/refine';
import { emoji, QUALITY_COLORS, uniqueId } from '../kit';
import type { Picture } from '../source';
import { disc, outlined, MATERIAL, gradientPath } from './materials';
import { withItemShadow } from './items';

const SIZE = 96;

/** One emoji per prop, in the order of the table rows. */
const PROP_EMOJIS =
  'toolbox umbrella pushpin running-shoe boomerang nesting-dolls electric-plug mouse-trap hook books stethoscope skateboard satellite-antenna tractor shield scroll ambulance rocket'.split(
    ' ',
  );

const whole = (name: string): string => withItemShadow(emoji(name, 4, 2, 88));

/** Outlines of the three shards of a prop, with the offset and the rotation of each. */
const SHARDS: readonly (readonly [outline: string, dx: number, dy: number, angle: number])[] = [
  ['M0 0H54L42 26L52 44L24 54L0 46Z', -4, -3, -5],
  ['M54 0H96V58L70 50L52 44L42 26Z', 5, -2, 6],
  ['M0 46L24 54L52 44L70 50L96 58V96H0Z', 0, 5, 0],
];

function broken(name: string): string {
  const shards = SHARDS.map(([outline, dx, dy, angle]) => {
    const id = uniqueId();
    return (
      `<defs><clipPath id="${id}"><path d="${outline}"/></clipPath></defs>` +
      `<g transform="translate(${dx},${dy}) rotate(${angle} 48 48)"><g clip-path="url(#${id})">${emoji(name, 10, 8, 76)}</g></g>`
    );
  });
  return withItemShadow(shards.join(''));
}

const squarePicture = (path: string, atlas: string, svg: () => string, size = SIZE): Picture => ({
  path: `img/${path}`,
  bundle: 'async',
  w: size,
  h: size,
  atlas,
  svg,
});

export const props: Picture[] = Object.values(propInfo.rows).flatMap(({ icon }) => [
  squarePicture(`prop/prop_${icon}`, 'props', () => whole(PROP_EMOJIS[icon - 1])),
  squarePicture(`prop/propSP_${icon}`, 'props', () => broken(PROP_EMOJIS[icon - 1])),
]);

const REFINE_EMOJIS: (readonly [string, string?])[] = [
  ['rock', 'kitchen-knife'],
  ['bullseye'],
  ['martial-arts-uniform'],
  ['pot-of-food'],
  ['boxing-glove'],
  ['firecracker'],
  ['brick'],
  ['anatomical-heart'],
  ['flexed-biceps'],
  ['telescope'],
];

/** The icon of a refining stat: emojis in a crucible. */
const crucible = ([main, second]: (typeof REFINE_EMOJIS)[number]): string =>
  outlined(disc(56, 55, 52, MATERIAL.iron) + disc(56, 55, 45, ['#fff3d6', '#e8b878']), {
    outlineColor: '#2a2f3a',
    gapFillRadius: 0.5,
  }) + withItemShadow(emoji(main, 23, 20, 66) + (second ? emoji(second, 44, 16, 44) : ''));

/** A star for an unlocked refining slot, in the colour of its rarity. */
const star = (rarity: number): string => {
  const [light, dark] = QUALITY_COLORS[rarity];
  return outlined(
    gradientPath(
      'M17 2L21.600 11.600L32 13L24.400 20.200L26.300 30.600L17 25.500L7.700 30.600L9.600 20.200L2 13L12.400 11.600Z',
      [light, dark],
    ),
    { outlineColor: '#3a2c36', outlineScale: 0.7, gapFillRadius: 0.2 },
  );
};

export const refining: Picture[] = [
  ...Object.values(refine.rows).map(({ id }) =>
    squarePicture(`cuiliancao/cuiliancao_${id}`, 'refine', () => crucible(REFINE_EMOJIS[id - 1]), 112),
  ),
  ...[1, 2, 3, 4, 5, 6].map((rarity) =>
    squarePicture(`cuiliancao/cuilianp_${rarity}`, 'refine', () => star(rarity), 34),
  ),
];
