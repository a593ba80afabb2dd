/**
 * Drawings of guns at world size. They point left, and the gripping hand is at (0, 0). The barrel ends at the weapon's
 * position in `MUZZLES`.
 */
import { MUZZLES } from '../../content/gear/muzzles';
import {
  gradientRect,
  disc,
  lightSource,
  MATERIAL,
  PALETTE,
  gradientPath,
  coloredIconAt,
  type Material,
} from './materials';

/**
 * Turns short descriptions of guns into SVG markup. `GUNS` maps a weapon id to a drawing function,
 * `gun` makes that function from a set of parts, and `assemble` fills in the defaults and paints
 * the parts from back to front. The id decides where the muzzle is, and the quality picks the
 * palette for parts that name no material of their own. The item icon and the held weapon call the
 * same function, so a change to an entry shows in both.
 */
export interface GunDrawing {
  /**
   * Bare markup in world units around the hand. The callers add the outline and their own
   * transform, so nothing here should scale or centre the gun.
   */
  svg: string;
  /** Light around the gun, drawn without outlines. */
  glow?: string;
}

/**
 * Every field is optional. An empty object still gives a complete gun: a receiver from -26 to 15,
 * a single iron barrel, a solid stock, a box magazine and no scope.
 */
interface GunParts {
  /** The x position of the receiver's left end. The right end is always at 15. */
  body?: number;
  /**
   * Colours the receiver alone. Without it, the receiver has the `main` colour of the quality.
   */
  bodyMaterial?: Material;
  /**
   * With `double`, two tubes lie 2.8 above and below the muzzle's height. A thickness of 5.5
   * leaves a gap of 0.1 between them, and a thickness of 7 makes them overlap by 1.4. `brake` is a
   * block 8 long at the muzzle that stands out 1.6 above and below a single tube. `shroud` is the
   * height of a sleeve that begins 5 behind the muzzle and ends under the receiver.
   */
  barrel?: { thickness?: number; material?: Material; double?: boolean; brake?: Material; shroud?: number };
  /** Handguard below the barrel. `from` is the x position of its left end. */
  guard?: { from: number; material: Material };
  /**
   * Chooses the shape, not the colour. 'wood' without a `stockMaterial`, as in entry 36, is
   * painted in the `second` colour of the quality.
   */
  stock?: 'wood' | 'frame' | 'solid' | 'none';
  /**
   * For a 'frame' stock this colours just the plate at the right end, because the two struts are
   * iron. It has no effect on 'none'.
   */
  stockMaterial?: Material;
  /**
   * Magazines are placed from the receiver's left end, so they move with `body`. They start above
   * the receiver's lower edge at -3, and the receiver covers their top. 'box' reaches down to 11
   * and 'long' to 18.
   */
  magazine?: 'curved' | 'box' | 'drum' | 'long' | 'none';
  /**
   * Scopes have fixed positions and don't move with `body`. The long one begins at x = -24, which
   * fits the default receiver but would stick out far beyond one that starts at -12.
   */
  scope?: 'long' | 'dot' | 'none';
  /**
   * Independent of `stockMaterial`, so a gun with both in wood has to set both.
   */
  grip?: Material;
  /** Additional shapes drawn over and behind the gun. */
  inFront?: string;
  /**
   * Painted before everything else, so the stock, barrel and receiver cover it where they overlap.
   * Entry 161 uses this for a fan of shapes that rises from behind the receiver.
   */
  behind?: string;
  /**
   * Passed on without change and kept out of `svg`, because the callers outline `svg` and place
   * the glow beneath the result.
   */
  glow?: string;
}

/**
 * Direction from (0, 0) to (0, 1), for a gradient that changes from top to bottom and not
 * sideways. Handguards and funnels use it.
 */
const GRADIENT_DOWN = [0, 0, 0, 1];

/**
 * Resolves the defaults, then collects one string for each layer. Absent parts become empty
 * strings, so the list needs no filtering before it is joined.
 */
function assemble(id: number, quality: number, p: GunParts): GunDrawing {
  const { main, second, trim } = PALETTE[quality];
  // An id without an entry in `MUZZLES` throws here. The held picture takes its width from the
  // same x value, so moving a muzzle also resizes that picture.
  const [mx, up] = MUZZLES[id];
  // `MUZZLES` stores the height above the hand as a positive number, but y grows downwards in SVG,
  // so the sign is reversed.
  const my = -up;
  // The receiver's right end stays at 15, so this value alone sets its length: 41 for the default
  // and 27 for `body: -12`.
  const left = p.body ?? -26;
  // The spread comes last so that the gun's own values replace the defaults. `double`, `brake` and
  // `shroud` have no default and are skipped when absent.
  const barrel = { thickness: 5, material: MATERIAL.iron as Material, ...p.barrel };
  const grip = p.grip ?? second;
  const stock = p.stockMaterial ?? second;
  // `y` is the centre line of the tube. The extra 4 pushes its end under the receiver, which is
  // painted later and hides the joint. For a muzzle at -60 and a receiver at -26, the tube is 38
  // wide and ends at -22.
  const tube = (y: number): string =>
    gradientRect(mx, y - barrel.thickness / 2, left - mx + 4, barrel.thickness, barrel.material, 1.5);
  // The order is the painting order, and later parts cover earlier ones. The receiver must come
  // after the stock, magazine, grip, barrel and handguard, because they all reach under it and
  // would otherwise show their ends. The scope and `inFront` follow so that they stay visible on
  // top. Each lookup object builds all its variants before one is picked, so the drawing helpers
  // also run for variants that aren't used.
  const parts = [
    p.behind ?? '',
    {
      wood: gradientPath('M12 -14L22 -13Q32 -10 41 -9Q43 -8.500 43 -6L42 5Q41.500 7 39 6Q28 0 18 -3H12Z', stock),
      solid: gradientPath('M12 -15H39Q42 -15 42 -12V3Q42 6 39 6H35Q32 6 30 2L26 -3H12Z', stock),
      frame:
        gradientRect(12, -14, 28, 3.2, MATERIAL.iron, 1.5) +
        gradientPath('M14 -5L37 1.500V4.500L13 -2Z', MATERIAL.iron) +
        gradientRect(37, -15, 4.5, 21, stock, 2),
      none: '',
    }[p.stock ?? 'solid'],
    {
      curved: gradientPath(
        `M${left + 8} -5H${left + 18}Q${left + 17} 7 ${left + 10} 16L${left + 1} 12Q${left + 7} 4 ${left + 8} -5Z`,
        second,
      ),
      box: gradientRect(left + 8, -6, 9, 17, second, 2),
      long: gradientRect(left + 9, -6, 7.5, 24, second, 2),
      drum: disc(left + 12, 3, 9.5, second) + disc(left + 12, 3, 4.5, trim),
      none: '',
    }[p.magazine ?? 'box'],
    gradientPath('M-5 -5H6L10 11Q10.500 14 8 14H2Q0 14 -0.800 12Z', grip),
    `<path d="M-5 -4Q-11 4 -2 5" fill="none" stroke="#39424f" stroke-width="1.800"/>`,
    barrel.double ? tube(my - 2.8) + tube(my + 2.8) : tube(my),
    barrel.shroud ? gradientRect(mx + 5, my - barrel.shroud / 2, left - mx, barrel.shroud, second, 2.5) : '',
    barrel.brake ? gradientRect(mx, my - barrel.thickness / 2 - 1.6, 8, barrel.thickness + 3.2, barrel.brake, 1.6) : '',
    p.guard ? gradientRect(p.guard.from, my - 1, left - p.guard.from + 3, 7, p.guard.material, 3, GRADIENT_DOWN) : '',
    gradientPath(
      `M${left} -15Q${left} -17 ${left + 2} -17H12Q15 -17 15 -14V-6Q15 -3 12 -3H${left + 2}Q${left} -3 ${left} -5Z`,
      p.bodyMaterial ?? main,
    ),
    gradientRect(left + 4, -14.5, 12, 3, trim, 1.2),
    {
      long:
        gradientRect(-15, -21, 4, 5, MATERIAL.black, 1) +
        gradientRect(3, -21, 4, 5, MATERIAL.black, 1) +
        gradientRect(-20, -27, 32, 7, MATERIAL.black, 3) +
        gradientRect(-24, -28.5, 8, 10, trim, 2.5) +
        disc(-23.5, -23.5, 2, MATERIAL.cyan, 4),
      dot: gradientRect(-9, -22, 13, 6, MATERIAL.black, 2) + disc(-9, -19.5, 1.6, MATERIAL.red, 2.4),
      none: '',
    }[p.scope ?? 'none'],
    p.inFront ?? '',
  ];
  // `glow` stays undefined for a gun without light, so callers need a fallback such as the empty
  // string.
  return { svg: parts.join(''), glow: p.glow };
}

/**
 * The id serves to find the muzzle and the quality to find the palette. One function can therefore
 * draw the same gun in the colours of another quality.
 */
type Draw = (id: number, quality: number) => GunDrawing;
/**
 * Entries that read `PALETTE[q]` must pass a function, because the quality isn't known until the
 * gun is drawn. Fixed parts are built once, when the table is created, so the `stripes` markup of
 * entry 33 is reused by each call. Fixed entries still change with the quality wherever `assemble`
 * falls back to palette colours.
 */
const gun =
  (parts: GunParts | ((quality: number) => GunParts)): Draw =>
  (id, quality) =>
    assemble(id, quality, typeof parts === 'function' ? parts(quality) : parts);

/**
 * `xs` holds left edges, not centres, and `y` is the top. Steps equal to `w` join the bars into
 * one band: entry 153 uses -52, -47, -42 and -37 with a width of 5, which gives a line from -52 to
 * -32. Larger steps leave gaps.
 */
const stripes = (xs: number[], y: number, h: number, material: Material, w = 2.4): string =>
  xs.map((x) => gradientRect(x, y, w, h, material, 1)).join('');
/** A glowing energy cell in the side of a gun. */
const glowingCell = (x: number, y: number, w: number, h: number, color: string): string =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${h / 2}" fill="${color}"/>` +
  `<rect x="${x + 1.5}" y="${y + 1}" width="${w - 3}" height="${h * 0.4}" rx="${h * 0.2}" fill="#fff" opacity=".8"/>`;
/** A horn-shaped muzzle. */
const funnel = (x: number, y: number, r: number, depth: number, material: Material, inside: Material): string =>
  gradientPath(`M${x} ${y - r}L${x + depth} ${y - 4}V${y + 4}L${x} ${y + r}Z`, material, GRADIENT_DOWN) +
  disc(x + 0.5, y, 2.2, inside, r);

/**
 * The keys are weapon ids. The pictures look up an entry for each weapon row of type 2 whose id
 * equals its `imgId`, so such a new row needs a drawing here and a position in `MUZZLES`. Shapes
 * in `inFront`, `behind` and `glow` have fixed coordinates. When a muzzle moves, the barrel, brake
 * and shroud follow it, but these shapes stay and have to be moved by hand. The same holds for a
 * change of `body`. Many barrel decorations are centred on y = -9 and rely on a muzzle near that
 * height.
 */
export const GUNS: Readonly<Record<number, Draw>> = {
  // Rifles
  12: gun({
    body: -20,
    stock: 'none',
    magazine: 'long',
    bodyMaterial: MATERIAL.brass,
    barrel: { thickness: 7, material: MATERIAL.iron },
    inFront: '<path d="M10 12Q20 18 30 8" fill="none" stroke="#c0473a" stroke-width="3" stroke-linecap="round"/>',
  }),
  13: gun({
    stock: 'wood',
    stockMaterial: MATERIAL.wood,
    grip: MATERIAL.wood,
    guard: { from: -46, material: MATERIAL.wood },
    barrel: { thickness: 4 },
  }),
  14: gun({
    stock: 'frame',
    magazine: 'long',
    barrel: { thickness: 6, brake: MATERIAL.black },
    bodyMaterial: MATERIAL.blue,
  }),
  15: gun((q) => ({
    magazine: 'curved',
    scope: 'dot',
    barrel: { thickness: 5, shroud: 9, brake: PALETTE[q].trim },
    // Taxi meter
    inFront:
      gradientRect(-22, -11, 14, 6, MATERIAL.black, 1.5) +
      '<text x="-15" y="-6.200" font-size="5.500" fill="#ff6a4d" text-anchor="middle">8.50</text>',
  })),
  16: gun((q) => ({
    stock: 'solid',
    magazine: 'box',
    barrel: { thickness: 6, material: MATERIAL.gold },
    inFront:
      disc(-46, -9, 8, MATERIAL.black) +
      stripes([-51, -47.2, -43.4], -15, 12, MATERIAL.steel, 1.4) +
      gradientRect(-39, -13, 3.5, 8, PALETTE[q].trim, 1),
  })),
  17: gun((q) => ({
    magazine: 'curved',
    scope: 'dot',
    barrel: { thickness: 5, shroud: 10, brake: PALETTE[q].trim },
    inFront: ['#ff5a43', '#ffd34a', '#6fe06a']
      .map((c, i) => `<circle cx="${-20 + i * 8}" cy="-7.500" r="2.800" fill="${c}"/>`)
      .join(''),
    glow: lightSource(-20, -8, 12, '#ff8d74'),
  })),
  141: gun((q) => ({
    stock: 'none',
    magazine: 'drum',
    bodyMaterial: MATERIAL.black,
    barrel: { thickness: 4, brake: PALETTE[q].main },
    inFront:
      disc(17, -10, 9, PALETTE[q].main) +
      disc(17, -10, 5.5, PALETTE[q].trim) +
      gradientRect(-23, -23, 3, 8, MATERIAL.steel, 1) +
      disc(-21.5, -24, 3.5, PALETTE[q].main),
  })),
  142: gun((q) => ({
    magazine: 'none',
    barrel: { thickness: 6, shroud: 11, brake: MATERIAL.gold },
    // String of firecrackers
    inFront:
      Array.from({ length: 7 }, (_, i) =>
        gradientRect(-18 + (i % 2) * 5, -4 + i * 3.4, 7, 3.4, MATERIAL.red, 1.2),
      ).join('') + gradientRect(-22, -12, 20, 5, PALETTE[q].trim, 2),
  })),
  143: gun((q) => ({
    stock: 'solid',
    magazine: 'drum',
    barrel: { thickness: 6 },
    inFront:
      disc(-44, -10, 11, PALETTE[q].main) +
      stripes([-53, -48, -43, -38], -22, 6, PALETTE[q].trim, 3) +
      disc(-47, -13, 2.8, MATERIAL.white) +
      disc(-40, -13, 2.8, MATERIAL.white) +
      '<circle cx="-47.500" cy="-13" r="1.300" fill="#241c2c"/><circle cx="-40.500" cy="-13" r="1.300" fill="#241c2c"/>' +
      gradientRect(-51, -6, 14, 4, MATERIAL.white, 2),
  })),
  144: gun((q) => ({
    stock: 'solid',
    magazine: 'curved',
    scope: 'dot',
    barrel: { thickness: 5, double: true, brake: PALETTE[q].second },
    inFront: glowingCell(-24, -10, 30, 4.5, '#5ff4ec') + stripes([-42, -37, -32], -14, 10, PALETTE[q].second),
    glow: lightSource(-8, -8, 24, '#7df3ec'),
  })),
  // Sniper rifles
  32: gun({
    stock: 'wood',
    stockMaterial: MATERIAL.wood,
    grip: MATERIAL.wood,
    magazine: 'none',
    barrel: { thickness: 3.6 },
    guard: { from: -40, material: MATERIAL.wood },
    inFront: disc(-34, -19, 4.5, MATERIAL.red, 5.5) + '<path d="M-34 -14V-9" stroke="#8a4a3a" stroke-width="1"/>',
  }),
  33: gun({
    stock: 'wood',
    stockMaterial: MATERIAL.darkWood,
    grip: MATERIAL.darkWood,
    magazine: 'none',
    guard: { from: -52, material: MATERIAL.darkWood },
    barrel: { thickness: 4.2 },
    inFront: stripes([-48, -30], -13, 8, MATERIAL.brass),
  }),
  34: gun({
    scope: 'long',
    barrel: { thickness: 4, brake: MATERIAL.steel },
    guard: { from: -44, material: MATERIAL.blue },
  }),
  35: gun((q) => ({
    scope: 'long',
    stock: 'frame',
    barrel: { thickness: 4.5, brake: PALETTE[q].trim },
    // Anemometer at the muzzle
    inFront:
      '<path d="M-50 -9V-22M-57 -22H-43" stroke="#5a5f78" stroke-width="1.800"/>' +
      disc(-58, -22, 3.2, PALETTE[q].main) +
      disc(-42, -22, 3.2, PALETTE[q].main),
  })),
  36: gun((q) => ({
    scope: 'long',
    stock: 'wood',
    grip: MATERIAL.darkWood,
    barrel: { thickness: 4.5, material: MATERIAL.gold, brake: PALETTE[q].trim },
    inFront: coloredIconAt('sparrow', -50, -30, 20, q, 'g'),
  })),
  37: gun((q) => ({
    scope: 'long',
    stock: 'solid',
    barrel: { thickness: 5, shroud: 8, brake: MATERIAL.black },
    inFront: disc(-52, -9, 3.5, MATERIAL.red) + disc(2, -10, 3.2, PALETTE[q].trim),
    glow: lightSource(-52, -9, 14, '#ff6a55'),
  })),
  151: gun((q) => ({
    scope: 'none',
    stock: 'solid',
    stockMaterial: MATERIAL.steel,
    barrel: { thickness: 3.5, material: MATERIAL.steel },
    inFront:
      gradientPath('M-66 -9L-30 -15V-3Z', MATERIAL.iron) +
      disc(-46, -9, 6.5, PALETTE[q].main) +
      disc(-58, -9, 3.2, PALETTE[q].trim) +
      '<path d="M-70 -16Q-75 -9 -70 -2M-66 -14Q-69 -9 -66 -4" fill="none" stroke="#c79bff" stroke-width="1.600"/>',
  })),
  152: gun((q) => ({
    scope: 'long',
    stock: 'wood',
    barrel: { thickness: 4 },
    inFront:
      funnel(-72, -9, 9, 14, MATERIAL.gold, MATERIAL.darkWood) + gradientRect(-40, -13, 14, 8, PALETTE[q].second, 3),
  })),
  153: gun((q) => ({
    scope: 'long',
    stock: 'solid',
    barrel: { thickness: 5, brake: PALETTE[q].trim },
    inFront: disc(-44, -9, 10, ['#ffe08a', '#ff5a3c']) + stripes([-52, -47, -42, -37], -5, 1.6, MATERIAL.crimson, 5),
    glow: lightSource(-44, -9, 22, '#ffb05c'),
  })),
  154: gun((q) => ({
    scope: 'long',
    stock: 'solid',
    barrel: { thickness: 4.5, double: true, brake: PALETTE[q].second },
    // Letter
    inFront:
      gradientRect(-50, -16, 18, 12, MATERIAL.white, 2) +
      '<path d="M-49 -15L-41 -8.500L-33 -15" fill="none" stroke="#2cb8b6" stroke-width="1.600"/>' +
      disc(-41, -8, 2, MATERIAL.red) +
      glowingCell(-22, -9, 26, 4, '#5ff4ec'),
    glow: lightSource(-41, -10, 22, '#8ff6ee'),
  })),
  // Shotguns
  26: gun({
    body: -16,
    stock: 'wood',
    stockMaterial: MATERIAL.wood,
    magazine: 'none',
    bodyMaterial: MATERIAL.iron,
    barrel: { thickness: 9, material: MATERIAL.stone },
    inFront: stripes([-37, -26], -14.5, 13, MATERIAL.brass, 4) + gradientRect(-22, -3.5, 5, 11, MATERIAL.iron, 1.5),
  }),
  27: gun({
    body: -18,
    stock: 'wood',
    stockMaterial: MATERIAL.wood,
    grip: MATERIAL.wood,
    magazine: 'none',
    barrel: { thickness: 5.5, double: true },
    guard: { from: -34, material: MATERIAL.wood },
  }),
  28: gun((q) => ({
    body: -12,
    stock: 'frame',
    magazine: 'none',
    barrel: { thickness: 8 },
    // Popcorn machine: a black pot with a pressure gauge
    inFront:
      disc(-22, -8, 14, MATERIAL.black, 12) +
      gradientRect(-37, -14, 7, 12, PALETTE[q].main, 2) +
      disc(-22, -8, 5.2, MATERIAL.white) +
      '<path d="M-22 -8L-19.500 -11" stroke="#d0392b" stroke-width="1.400" stroke-linecap="round"/>',
  })),
  29: gun((q) => ({
    stock: 'solid',
    magazine: 'none',
    scope: 'dot',
    barrel: { thickness: 5.5, double: true },
    guard: { from: -42, material: PALETTE[q].second },
    inFront: stripes([-39, -35, -31], -7, 4, PALETTE[q].trim, 1.6),
  })),
  30: gun((q) => ({
    body: -16,
    stock: 'wood',
    magazine: 'none',
    barrel: { thickness: 12, material: MATERIAL.gold },
    // Red wedding bow
    inFront:
      funnel(-46, -9, 10, 10, MATERIAL.red, MATERIAL.darkWood) +
      stripes([-33, -22], -16, 14, PALETTE[q].trim, 3) +
      gradientPath('M-27 -16L-35 -24V-13ZM-27 -16L-19 -24V-13Z', MATERIAL.red) +
      disc(-27, -17, 3, MATERIAL.red),
  })),
  31: gun((q) => ({
    stock: 'solid',
    magazine: 'drum',
    barrel: { thickness: 9, brake: PALETTE[q].trim },
    inFront:
      gradientPath('M-44 -16Q-34 -26 -20 -20Q-16 -18 -17 -14Q-30 -20 -44 -16Z', MATERIAL.red) +
      gradientPath('M-18 -20Q-14 -25 -10 -23L-15 -17Z', MATERIAL.green),
    glow: lightSource(-46, -9, 12, '#ff9a5c'),
  })),
  161: gun((q) => ({
    body: -18,
    stock: 'wood',
    magazine: 'none',
    barrel: { thickness: 6, double: true },
    behind: [-50, -25, 0, 25, 50]
      .map(
        (a) =>
          `<g transform="rotate(${a} -22 -12)">${gradientPath('M-24 -14L-28 -36Q-22 -42 -16 -36L-20 -14Z', PALETTE[q].main)}${disc(-22, -34, 3.4, MATERIAL.cyan)}${disc(-22, -34, 1.6, MATERIAL.blue)}</g>`,
      )
      .join(''),
  })),
  162: gun((q) => ({
    stock: 'wood',
    magazine: 'drum',
    barrel: { thickness: 7, double: true, material: MATERIAL.gold, brake: MATERIAL.red },
    inFront: disc(-12, -10, 6, PALETTE[q].trim) + '<rect x="-14" y="-12" width="4" height="4" fill="#8f4a22"/>',
  })),
  163: gun((q) => ({
    stock: 'solid',
    magazine: 'none',
    barrel: { thickness: 13, material: MATERIAL.crimson },
    inFront:
      stripes([-50, -38, -27], -16.5, 15, PALETTE[q].trim, 4) +
      gradientRect(-22, -13, 26, 7, MATERIAL.black, 3) +
      disc(-9, -9.5, 2.5, MATERIAL.gold) +
      disc(9, -21, 4.5, MATERIAL.crimson) +
      gradientRect(8, -17, 2, 5, PALETTE[q].trim, 1),
    glow: lightSource(-50, -9, 16, '#ffb05c'),
  })),
  164: gun((q) => ({
    stock: 'solid',
    magazine: 'drum',
    barrel: { thickness: 6.5, double: true, brake: PALETTE[q].second },
    // Hot pot
    inFront:
      gradientPath('M-34 -18H-8Q-8 -30 -21 -30Q-34 -30 -34 -18Z', PALETTE[q].second) +
      disc(-21, -31, 2.8, PALETTE[q].trim) +
      glowingCell(-32, -20, 22, 4, '#5ff4ec'),
    glow: lightSource(-21, -20, 24, '#8ff6ee'),
  })),
  // Laser guns
  44: gun((q) => ({
    body: -22,
    stock: 'none',
    magazine: 'none',
    barrel: { thickness: 12, material: PALETTE[q].main },
    inFront:
      gradientRect(-32, -17, 6, 14, MATERIAL.black, 2) +
      '<rect x="-31" y="-11" width="4" height="2.200" fill="#ff5a43"/>' +
      gradientRect(-14, -14, 16, 8, MATERIAL.white, 1.5) +
      stripes([-12, -9.5, -6.5, -3, -0.5], -13, 6, MATERIAL.black, 1.3),
    glow: lightSource(-32, -10, 12, '#ff7a66'),
  })),
  45: gun((q) => ({
    body: -16,
    stock: 'frame',
    magazine: 'none',
    barrel: { thickness: 15, material: PALETTE[q].main },
    inFront:
      gradientRect(-40, -19, 6, 20, PALETTE[q].second, 2) +
      disc(-39, -9, 2.5, MATERIAL.white, 8) +
      stripes([-30, -26, -22], -16, 14, PALETTE[q].second, 1.8),
    glow: lightSource(-40, -9, 18, '#fff0a8'),
  })),
  46: gun((q) => ({
    stock: 'none',
    magazine: 'none',
    bodyMaterial: MATERIAL.white,
    barrel: { thickness: 7, material: MATERIAL.steel, brake: PALETTE[q].main },
    inFront:
      glowingCell(-23, -10, 22, 5, '#ff5a43') +
      gradientPath('M6 -12h3v-3h3v3h3v3h-3v3h-3v-3h-3z', MATERIAL.green) +
      '<path d="M9 12Q20 20 28 6" fill="none" stroke="#c3cbd8" stroke-width="3" stroke-linecap="round"/>',
    glow: lightSource(-41, -9, 14, '#ff7a66'),
  })),
  171: gun((q) => ({
    body: -28,
    stock: 'none',
    magazine: 'none',
    barrel: { thickness: 10, material: MATERIAL.black },
    inFront:
      disc(-37, -9, 3, MATERIAL.cyan, 6.5) +
      disc(-14, -24, 7.5, PALETTE[q].second) +
      disc(-14, -24, 3, PALETTE[q].trim) +
      disc(3, -24, 7.5, PALETTE[q].second) +
      disc(3, -24, 3, PALETTE[q].trim),
    glow: lightSource(-39, -9, 14, '#c79bff'),
  })),
  172: gun((q) => ({
    body: -18,
    stock: 'solid',
    magazine: 'none',
    barrel: { thickness: 9, material: MATERIAL.white },
    inFront:
      stripes([-38, -29], -13.5, 9, MATERIAL.red, 5) +
      gradientPath('M-46 -18L-40 -16V-2L-46 0Z', MATERIAL.gold) +
      disc(-45, -9, 2.4, MATERIAL.white, 7) +
      gradientRect(-10, -13, 16, 6, PALETTE[q].trim, 2),
    glow: lightSource(-45, -9, 20, '#ffe27a'),
  })),
  173: gun((q) => ({
    body: -20,
    stock: 'frame',
    magazine: 'none',
    barrel: { thickness: 6 },
    inFront:
      gradientPath('M-32 -26Q-46 -9 -32 8Q-36 -9 -32 -26Z', MATERIAL.steel) +
      gradientPath('M-32 -26Q-38 -9 -32 8L-28 -9Z', PALETTE[q].trim) +
      disc(-43, -9, 3, MATERIAL.gold) +
      glowingCell(-17, -10, 18, 4.5, '#ff7a55'),
    glow: lightSource(-42, -9, 18, '#ffb05c'),
  })),
  174: gun((q) => ({
    stock: 'solid',
    magazine: 'none',
    scope: 'dot',
    barrel: { thickness: 6, material: PALETTE[q].second },
    inFront:
      '<path d="M-45 -15H-24M-45 -3H-24" stroke="#ff7ac0" stroke-width="3" stroke-linecap="round"/>' +
      '<path d="M-45 -15H-24M-45 -3H-24" stroke="#fff" stroke-width="1.200" stroke-linecap="round"/>' +
      glowingCell(-23, -10, 28, 4.5, '#5ff4ec') +
      disc(-47, -9, 2.8, MATERIAL.cyan, 5),
    glow: lightSource(-34, -9, 12, '#ff9ad0') + lightSource(-46, -9, 9, '#8ff6ee'),
  })),
};
