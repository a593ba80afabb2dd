/** The camp's buildings, made of wood, tin and canvas. A large object on each building shows its purpose. */
import { CAMP_BUILDINGS, type CampBuildingName } from '../../content/world/camp-buildings';
import { iconSetSilhouette, gradient } from '../kit';
import type { Picture } from '../source';
import { crate } from './vehicles';
import {
  shadedEllipse,
  box,
  darken,
  softSpot,
  line,
  lighten,
  ellipse,
  path,
  shadedColumn,
  rect,
  shadow,
  shadedRect,
  emojiAt,
  textAt,
} from '../shapes';

/**
 * The deck, the wall posts, the awning rails and the rims of the round signs take this colour or a
 * shade of it, so a change here shows on every building.
 */
const timber = '#9b7650';

/** The wooden floor under every building. */
const deck = (w: number, h: number): string => {
  // The floor begins 62 above the bottom of the picture. The drawings rely on this: a wall with
  // its foot at h - 50 stands 12 below the back edge of the floor, so it seems to rest on the
  // boards.
  const top = h - 62;
  // Painted from back to front. The boards reach from h - 62 to h - 16 and the front edge starts
  // at h - 20, so it covers their last 4 units and leaves no gap. Three dark lines, 11 apart,
  // divide the surface.
  return (
    shadow(w / 2, h - 11, w - 2, 34) +
    shadedRect(6, top, w - 12, 46, lighten(timber, 0.16), 5) +
    [1, 2, 3].map((i) => rect(6, top + i * 11, w - 12, 1.8, darken(timber, 0.2), 0, 'opacity=".7"')).join('') +
    shadedRect(6, h - 20, w - 12, 11, darken(timber, 0.14), 4) +
    [22, w / 2 - 6, w - 36].map((x) => rect(x, h - 20, 12, 11, darken(timber, 0.36), 2)).join('')
  );
};

/** A back wall of boards between two posts. */
const backWall = (x: number, top: number, w: number, foot: number, c: string): string =>
  shadedRect(x, top, w, foot - top, c, 3) +
  Array.from({ length: Math.floor(w / 17) }, (_, i) =>
    rect(x + 16 + i * 17, top, 2, foot - top, darken(c, 0.28), 0, 'opacity=".7"'),
  ).join('') +
  rect(x, top, w, 14, '#1d2320', 0, 'opacity=".28"') +
  shadedColumn(x - 5, top - 6, 11, foot - top + 6, timber, 3) +
  shadedColumn(x + w - 6, top - 6, 11, foot - top + 6, timber, 3);

/** A tin roof that slopes towards the viewer. */
function tinRoof(x: number, y: number, w: number, h: number, c: string): string {
  const [def, fill] = gradient([lighten(c, 0.26), c, darken(c, 0.16)]);
  const ribs = Array.from({ length: Math.floor(w / 15) }, (_, i) => {
    // Uses the middle of each strip, so that no rib lies on the sloping sides. A roof 192 wide
    // gets 12 ribs, with t going from about 0.042 to 0.958.
    const t = (i + 0.5) / Math.floor(w / 15);
    // The upper edge is 14 shorter than the lower one at each side, so the ribs fan out towards
    // the viewer. With x = 18, w = 192 and t = 0.042, a rib runs from about 39 at the top to 26 at
    // the bottom.
    return line(
      `M${x + 14 + (w - 28) * t} ${y + 2}L${x + w * t} ${y + h - 2}`,
      i % 2 ? darken(c, 0.2) : lighten(c, 0.3),
      3,
      'opacity=".55"',
    );
  }).join('');
  // The gradient's definition has to be part of the result, because the roof's fill refers to it.
  // The lip is painted after the ribs to hide their lower ends, and it ends at y + h + 5, exactly
  // where the shadow on the wall begins.
  return (
    def +
    path(`M${x + 14} ${y}H${x + w - 14}L${x + w} ${y + h}H${x}z`, fill) +
    ribs +
    shadedRect(x - 2, y + h - 4, w + 4, 9, darken(c, 0.2), 3) +
    rect(x + 4, y + h + 5, w - 8, 9, '#1d2320', 0, 'opacity=".25"') +
    path(`M${x + w * 0.62} ${y + 8}l26 -2l4 ${h * 0.5}l-28 2z`, lighten(c, 0.12), 'opacity=".9"')
  );
}

/** A striped canvas awning with a scalloped lower edge. */
const awning = (x: number, y: number, w: number, h: number, a: string, b: string): string => {
  // Number of strips. The width of a scallop follows from it, and an even number gives the two
  // outer strips different colours.
  const n = 8;
  return (
    Array.from({ length: n }, (_, i) => {
      const c = i % 2 ? b : a;
      const [def, fill] = gradient([lighten(c, 0.18), c, darken(c, 0.14)]);
      // Left and right edges of the strip as fractions of the whole width, so that one pair of
      // numbers serves both the short upper edge and the long lower edge.
      const [l, r] = [i / n, (i + 1) / n];
      // The upper edge is 18 shorter at each side. With w = 160, a strip is 15.5 wide at the top
      // and 20 at the bottom.
      const top = (t: number): number => x + 18 + (w - 36) * t;
      // Each strip is 0.5 wider on the right than its share, so no thin gap shows between
      // neighbours. The curve's control point is 12 below the edge, so the scallop hangs down by
      // 6, and the shadow painted later starts 2 below that.
      return (
        def + path(`M${top(l)} ${y}H${top(r) + 0.5}L${x + w * r + 0.5} ${y + h}q-${w / n / 2} 12 -${w / n} 0z`, fill)
      );
    }).join('') +
    shadedRect(x + 14, y - 5, w - 28, 9, timber, 4) +
    rect(x + 6, y + h + 8, w - 12, 8, '#1d2320', 0, 'opacity=".22"')
  );
};

/**
 * Everything is placed relative to x and y, which lie inside the glass and not at the hook 14
 * above. The glow comes before the glass so that it stays behind it, and the two caps cover the
 * ends of the glass.
 */
const lantern = (x: number, y: number): string =>
  line(`M${x} ${y - 14}v8`, '#4b4038', 2) +
  softSpot(x, y + 5, 24, 24, '#ffc56b', 0.75) +
  shadedRect(x - 6, y - 6, 12, 17, '#ffd98a', 4) +
  rect(x - 7, y - 8, 14, 4, '#5b4632', 1) +
  rect(x - 7, y + 9, 14, 4, '#5b4632', 1);

/** A round sign on the front of a roof. */
const roundSign = (x: number, y: number, c: string, inner: string): string =>
  ellipse(x + 2, y + 4, 27, 27, '#1d2320', 'opacity=".35"') +
  shadedEllipse(x, y, 27, 27, timber) +
  ellipse(x, y, 21, 21, c) +
  inner;

/**
 * The type demands a drawing for every name in CampBuildingName. Within a drawing, the order of
 * the terms is the order of painting, so moving a term can hide a part or reveal its foot. Parts
 * on the floor are measured from h and roofs from the top, so a taller building gets taller walls.
 */
const drawings: Record<CampBuildingName, (w: number, h: number) => string> = {
  // The mast ends at h - 52, which is 10 below the back edge of the floor. It is painted before
  // the deck so that the boards hide its foot and it seems to stand behind the building. The
  // things on the counter must follow the box that carries them.
  recruitment: (w, h) =>
    shadedColumn(w - 46, 8, 9, h - 60, '#7f8a8c', 3) +
    line(`M${w - 62} 28h40M${w - 56} 44h28M${w - 42} 8l-14 64M${w - 42} 8l14 64`, '#7f8a8c', 3) +
    softSpot(w - 42, 8, 14, 14, '#ff7a5a', 0.9) +
    ellipse(w - 42, 8, 4, 4, '#ff9a7a') +
    deck(w, h) +
    backWall(34, 96, 156, h - 50, '#6f8f8c') +
    shadedRect(50, 118, 76, 62, '#e6d9b8', 3) +
    textAt(88, 139, 20, '需要你', '#a3463a') +
    emojiAt('handshake', 88, 174, 32) +
    tinRoof(18, 54, 192, 46, '#4f8f8a') +
    emojiAt('megaphone', 176, 66, 44) +
    roundSign(56, 74, '#e9c46a', emojiAt('waving-hand', 56, 90, 27)) +
    box(132, h - 92, 92, 56, 18, '#b58a5c', 5) +
    emojiAt('telephone', 160, h - 78, 36) +
    emojiAt('clipboard', 200, h - 78, 24) +
    lantern(196, 116) +
    emojiAt('backpack', 40, h - 18, 32),
  // The chimney reaches down to 104, but the wall starts at 92 and the roof covers the part above
  // that, so both must be painted after it. The furnace and its opening share the foot line h -
  // 46. The anvil ends at h - 42, and the block under it starts 4 higher and hides that overlap.
  weapons: (w, h) =>
    deck(w, h) +
    shadedColumn(40, 14, 30, 90, '#7d6a60', 4) +
    ellipse(55, 16, 15, 5, '#33302e') +
    ellipse(58, 2, 12, 8, '#c9c5bb', 'opacity=".45"') +
    backWall(30, 92, w - 60, h - 50, '#7f6250') +
    emojiAt('dagger', 122, 142, 25) +
    emojiAt('axe', 158, 142, 27) +
    emojiAt('bow-and-arrow', 196, 142, 30) +
    tinRoof(12, 50, w - 24, 46, '#a8503f') +
    roundSign(w / 2, 72, '#3f4a55', iconSetSilhouette('crossed-swords', w / 2 - 16, 56, 32, '#f0d9a0')) +
    shadedRect(34, 130, 62, h - 176, '#6d6660', 8) +
    path(`M44 ${h - 46}v-26q21 -26 42 0v26z`, '#2a2220') +
    softSpot(65, h - 58, 34, 26, '#ff8a3a', 0.9) +
    emojiAt('fire', 65, h - 46, 28) +
    path(`M122 ${h - 82}h62q14 2 20 12h-24l-6 14h16v14h-56v-14h14l-4 -14h-24z`, '#59636c') +
    path(`M122 ${h - 82}h62q8 1 12 5h-78z`, '#9aa5ad') +
    shadedRect(136, h - 46, 48, 18, '#7b5a3f', 3) +
    lantern(w - 34, 112) +
    emojiAt('shield', w - 28, h - 18, 30),
  // The chimney ends at 80, behind the awning that starts at 50. On the stove, the order is box,
  // opening, glow, pot and steam, so that the glow lies in the opening and the steam rises in
  // front of the wall. The three foods on the shelf are 25 apart, at 58, 83 and 108.
  food: (w, h) =>
    deck(w, h) +
    shadedColumn(w - 64, 10, 20, 70, '#8f9695', 4) +
    path(`M${w - 70} 12h32l-6 -8h-20z`, '#6f7776') +
    ellipse(w - 50, 0, 14, 7, '#e6e2d8', 'opacity=".5"') +
    backWall(28, 96, w - 56, h - 50, '#c29a66') +
    shadedRect(44, 116, 78, 44, '#4b3b30', 4) +
    ['bread', 'canned-food', 'honey-pot'].map((n, i) => emojiAt(n, 58 + i * 25, 157, 21)).join('') +
    awning(8, 50, w - 16, 48, '#d9633f', '#f0e2c4') +
    roundSign(54, 72, '#7fae5a', emojiAt('steaming-bowl', 54, 86, 30)) +
    box(134, h - 98, 92, 60, 16, '#7d8589', 5) +
    rect(150, h - 66, 60, 22, '#2e3236', 4) +
    softSpot(180, h - 54, 28, 12, '#ff9b4a', 0.9) +
    emojiAt('pot-of-food', 180, h - 84, 62) +
    line(`M166 ${h - 132}q-8 -10 0 -18M184 ${h - 136}q-8 -10 0 -20`, '#fff', 5, 'opacity=".4"') +
    emojiAt('basket', 52, h - 18, 40) +
    emojiAt('carrot', 42, h - 42, 22) +
    emojiAt('leafy-green', 62, h - 40, 26) +
    emojiAt('tomato', 92, h - 18, 20) +
    lantern(126, 116),
  // The counter ends at h - 32, which is 18 lower than the foot of the wall, so it seems to stand
  // nearer to the viewer. Most positions here are w / 2 or equal distances from both sides, which
  // keeps the stall symmetrical at other widths.
  exchange: (w, h) =>
    deck(w, h) +
    backWall(26, 92, w - 52, h - 50, '#8a6f9a') +
    awning(6, 46, w - 12, 50, '#e0a83c', '#f6ead0') +
    box(22, h - 100, w - 44, 68, 20, '#b58a5c', 5) +
    shadedRect(38, h - 72, w - 76, 32, '#8d6844', 4) +
    textAt(w / 2, h - 48, 23, '以物易物', '#f6e0a8') +
    emojiAt('balance-scale', w / 2, h - 86, 62) +
    emojiAt('money-bag', 54, h - 86, 36) +
    emojiAt('gem-stone', w - 54, h - 88, 27) +
    roundSign(w / 2, 62, '#5b4632', emojiAt('coin', w / 2, 79, 34)) +
    lantern(42, 108) +
    lantern(w - 42, 108) +
    emojiAt('coin', 30, h - 14, 20) +
    emojiAt('coin', 46, h - 12, 17),
  ammunition: (w, h) => {
    // Bags are 42 wide but are placed 40 apart, so that neighbours overlap by 2. The upper row is
    // 16 higher and shifted by 18. As a bag is 19 high, it covers the top 3 units of the row below
    // and must be painted later.
    const bag = (x: number, y: number): string =>
      shadedRect(x, y, 42, 19, (x + y) % 2 ? '#b3a076' : '#a5936a', 9) +
      line(`M${x + 8} ${y + 6}h18`, '#d6c69a', 2, 'opacity=".7"');
    // `foot` is the bottom of the shell and `s` its scale. The head starts 38 * s above the foot,
    // 2 * s below the top of the case, so that the two parts join without a gap. Its tip is 70 * s
    // above the foot: with s = 1 and a foot at h - 42, it is at h - 112.
    const shell = (x: number, foot: number, s: number): string =>
      shadedColumn(x, foot - 40 * s, 18 * s, 40 * s, '#d9a53a', 3) +
      path(`M${x} ${foot - 38 * s}q2 ${-26 * s} ${9 * s} ${-32 * s}q${7 * s} ${6 * s} ${9 * s} ${32 * s}z`, '#b5694f') +
      path(
        `M${x + 3 * s} ${foot - 42 * s}q1 ${-18 * s} ${5 * s} ${-24 * s}l${2 * s} ${24 * s}z`,
        '#e09a7a',
        'opacity=".8"',
      ) +
      rect(x, foot - 6 * s, 18 * s, 4 * s, '#9a7226');
    // The patches of camouflage alternate between y = 56 and y = 68 and must follow the roof,
    // which spans 40 to 88. The sandbags follow the shells, because their upper row starts at h -
    // 46 and hides the shells' feet at h - 42.
    return (
      deck(w, h) +
      backWall(30, 84, w - 60, h - 50, '#6f7a52') +
      tinRoof(12, 40, w - 24, 48, '#6d8052') +
      [50, 110, 170, 206]
        .map((x, i) => ellipse(x, 56 + (i % 2) * 12, 17, 8, i % 2 ? '#8a9a62' : '#55663f', 'opacity=".75"'))
        .join('') +
      roundSign(58, 66, '#c7b06c', iconSetSilhouette('bullets', 42, 50, 32, '#5b3d24')) +
      box(126, h - 108, 72, 66, 18, '#8b9398', 5) +
      shadedColumn(154, h - 138, 16, 40, '#c4cacc', 4) +
      shadedRect(144, h - 146, 36, 12, '#b5553f', 4) +
      shell(48, h - 42, 1) +
      shell(72, h - 42, 1) +
      shell(96, h - 42, 1) +
      [6, 46, 86].map((x) => bag(x, h - 30)).join('') +
      [24, 64].map((x) => bag(x, h - 46)).join('') +
      crate(w - 66, h - 62, 52, 48, '#78854f') +
      textAt(w - 40, h - 22, 15, '弹', '#e9e0b0') +
      lantern(212, 104)
    );
  },
  // The crane's post ends at h - 58, below the back edge of the floor, so the deck is painted over
  // its foot. The saw blade is drawn around 0,0 in a moved group, because its teeth are rotated
  // around the origin: 14 teeth at steps of 25.7 degrees make almost exactly a full circle. The
  // bench comes later and crosses the blade's lower half.
  material: (w, h) =>
    shadedColumn(24, 8, 10, h - 66, timber, 3) +
    line(`M29 14H118M29 44L62 14`, timber, 9) +
    line('M72 18v50M58 82l14 -14l14 14', '#4b4038', 2.6) +
    shadedRect(44, 80, 56, 15, '#a67f54', 7) +
    ellipse(94, 87.5, 6, 7.5, '#d0aa78') +
    deck(w, h) +
    backWall(96, 96, w - 122, h - 50, '#8f9a7a') +
    tinRoof(82, 56, w - 94, 44, '#d09a3c') +
    roundSign(w - 50, 76, '#6d5a45', emojiAt('gear', w - 50, 91, 30)) +
    emojiAt('carpentry-saw', 150, 140, 44) +
    emojiAt('hammer-and-wrench', 200, 146, 34) +
    `<g transform="translate(176,${h - 82})">${ellipse(0, 0, 30, 30, '#b9c1c4')}${Array.from({ length: 14 }, (_, i) => `<g transform="rotate(${i * 25.7})">${path('M-4 -28l8 0l2 -8z', '#d6dcdc')}</g>`).join('')}${ellipse(-5, -6, 16, 14, '#e0e5e4', 'opacity=".55"')}${ellipse(0, 0, 7, 7, '#5b656d')}</g>` +
    shadedRect(128, h - 78, 98, 15, '#b08a5e', 3) +
    [140, 208].map((x) => rect(x, h - 64, 9, 30, '#7a5a3d', 2)).join('') +
    [0, 1, 2]
      .map((j) =>
        Array.from({ length: 3 - j }, (_, i) => {
          // Row j holds 3 - j logs and is shifted by half the spacing of 28, so each log rests
          // between two others. The rows start at 18, 32 and 46.
          const x = 18 + i * 28 + j * 14;
          // Rows are 23 apart although a log is 26 high, so the logs of one row sink slightly
          // between those below.
          const y = h - 32 - j * 23;
          // The cut face is shifted by 1 to the left and upwards. The bark therefore looks thicker
          // on the right, where 4 units show instead of 2, as if the light came from the upper
          // left.
          return (
            ellipse(x + 14, y, 15, 13, '#7d5d40') +
            ellipse(x + 13, y - 1, 12, 10.5, '#d0aa78') +
            ellipse(x + 13, y - 1, 6, 5, '#b58a5c')
          );
        }).join(''),
      )
      .join('') +
    emojiAt('brick', w - 34, h - 18, 36) +
    lantern(106, 124),
  // A tent, so it uses neither the wall of boards nor a roof helper. The doorway and its two flaps
  // are separate paths that have to meet the same foot line.
  medical: (w, h) => {
    // The two slopes and the body use shades of this one colour, which makes them look like the
    // same canvas.
    const c = '#e6e6da';
    // The heights inside the paths are chosen to end at h - 48. The doorway starts its side at 112
    // and goes down by h - 160, while a flap starts at 100 after its curve and goes down by h -
    // 148. If you move an upper end, change the matching length too.
    return (
      deck(w, h) +
      path(`M${w / 2} 18L${w - 14} 98V${h - 46}H14V98z`, darken(c, 0.2)) +
      path(`M${w / 2} 18L${w - 14} 98l-8 10L${w / 2} 48L22 108l-8 -10z`, c) +
      path(`M${w / 2} 18L14 98l8 10L${w / 2} 48z`, lighten(c, 0.6)) +
      path(`M24 106L${w / 2} 50L${w - 24} 106V${h - 48}H24z`, '#cdd6cc') +
      path(`M${w / 2} 50L${w - 24} 106V${h - 48}H${w / 2 + 30}z`, '#b9c6bd', 'opacity=".8"') +
      path(`M${w / 2 - 28} ${h - 48}V112q28 -26 56 0v${h - 160}z`, '#35524c') +
      softSpot(w / 2, h - 76, 34, 40, '#ffe3a0', 0.6) +
      path(`M${w / 2 - 28} ${h - 48}V112q8 -8 16 -12l-4 ${h - 148}z`, '#eef0e6') +
      path(`M${w / 2 + 28} ${h - 48}V112q-8 -8 -16 -12l4 ${h - 148}z`, '#dfe4da') +
      ellipse(62, 128, 23, 23, '#f6f4ea') +
      rect(57, 112, 10, 32, '#3f9c62', 2) +
      rect(46, 123, 32, 10, '#3f9c62', 2) +
      shadedRect(w / 2 - 42, 70, 84, 26, '#3f9c62', 6) +
      textAt(w / 2, 90, 20, '医务室', '#fff4e0') +
      shadedRect(w - 92, h - 78, 70, 15, '#f0efe4', 6) +
      shadedRect(w - 68, h - 78, 46, 15, '#7fae9a', 6) +
      [w - 86, w - 32].map((x) => rect(x, h - 64, 6, 28, '#8d999b', 2)).join('') +
      shadedColumn(w - 28, h - 130, 4, 96, '#9aa6a9', 2) +
      shadedRect(w - 38, h - 132, 14, 22, '#a9d8cc', 4) +
      emojiAt('potted-plant', 34, h - 18, 30) +
      lantern(w / 2, 112)
    );
  },
  // The dome is a whole ellipse from 34 to 146. The wall, painted later from 104 down, hides its
  // lower part, and the beam at 98 covers the joint. The three wall panels are 62 wide and 68
  // apart, which leaves gaps of 6. They end at h - 54, just above the foot of the wall at h - 50.
  lab: (w, h) =>
    deck(w, h) +
    shadedEllipse(w / 2, 90, 84, 56, '#7fc4b4') +
    ellipse(w / 2, 96, 84, 20, '#5f9a90', 'opacity=".5"') +
    line(
      `M${w / 2 - 82} 96Q${w / 2} 70 ${w / 2 + 82} 96M${w / 2 - 70} 62Q${w / 2} 42 ${w / 2 + 70} 62M${w / 2} 34V84M${w / 2 - 44} 44Q${w / 2 - 52} 70 ${w / 2 - 48} 90M${w / 2 + 44} 44Q${w / 2 + 52} 70 ${w / 2 + 48} 90`,
      '#e0efe8',
      3.4,
      'opacity=".85"',
    ) +
    softSpot(w / 2, 78, 60, 36, '#b8ffe0', 0.5) +
    path(`M${w / 2 - 62} 76q10 -28 36 -34l4 8q-24 8 -30 28z`, '#fff', 'opacity=".4"') +
    shadedRect(24, 104, w - 48, h - 154, '#8f9fa8', 6) +
    [0, 1, 2]
      .map((i) => rect(28 + i * 68, 112, 62, h - 166, '#a3b2b9', 4) + rect(28 + i * 68, 112, 62, 3, '#c9d4d8', 1))
      .join('') +
    shadedRect(22, 98, w - 44, 13, '#6f808a', 5) +
    emojiAt('satellite-antenna', w - 40, 100, 46) +
    rect(w / 2 - 24, 122, 48, h - 170, '#33434b', 4) +
    softSpot(w / 2, 156, 32, 34, '#8fffd0', 0.6) +
    emojiAt('dna', w / 2, 172, 34) +
    box(24, h - 84, 70, 48, 14, '#c4cdd0', 4) +
    emojiAt('alembic', 50, h - 72, 40) +
    emojiAt('test-tube', 80, h - 74, 24) +
    emojiAt('microscope', w - 54, h - 40, 46) +
    lantern(w - 36, 132),
  // Each pipe is drawn twice along the same path: 11 wide in a dark colour, then 3 wide in a light
  // one as a highlight. The tank must follow, because the left pipe runs on to x = 100 while the
  // tank starts at 76, which hides the open end. The bands are 1 wider than the tank at each side.
  refine: (w, h) =>
    shadedColumn(30, 10, 20, 100, '#b5795a', 4) +
    ellipse(40, 12, 10, 4, '#3a2d28') +
    deck(w, h) +
    line(`M40 112v-30h60M${w - 46} 150v-60h-40`, '#8f6a58', 11) +
    line(`M40 112v-30h60M${w - 46} 150v-60h-40`, '#d09a78', 3, 'opacity=".7"') +
    shadedColumn(76, 50, 94, h - 104, '#b8734f', 22) +
    [66, 104, 142].map((y) => rect(75, y, 96, 7, '#8a5238') + rect(75, y, 96, 2, '#e0a684')).join('') +
    ellipse(123, 58, 46, 16, '#d99a74') +
    shadedEllipse(123, 50, 15, 10, '#8a5238') +
    ellipse(123, 122, 24, 24, '#5b3a2c') +
    ellipse(123, 122, 19, 19, '#d05fc0') +
    softSpot(123, 122, 34, 34, '#ff9af0', 0.8) +
    path('M108 126q8 -8 15 0t15 0q-2 14 -15 15q-13 -1 -15 -15z', '#ffb8f4') +
    shadedColumn(w - 64, 128, 38, h - 176, '#7f8f94', 10) +
    ellipse(w - 45, 132, 19, 7, '#b3c0c2') +
    rect(w - 50, 146, 9, 34, '#2e3a40', 3) +
    rect(w - 48, 158, 5, 20, '#ff9af0', 2) +
    box(16, h - 82, 54, 42, 13, timber, 4) +
    emojiAt('alembic', 42, h - 70, 42) +
    [0, 1, 2]
      .map((i) => ellipse(90 + i * 22, h - 60, 8, 8, '#e6d9b8') + line(`M${90 + i * 22} ${h - 60}l4 -4`, '#a3463a', 2))
      .join('') +
    emojiAt('gem-stone', w - 34, h - 18, 30) +
    lantern(204, 108),
  crystal: (w, h) => {
    // `x` and `foot` mark the middle of the base. The gem turns around that point, so a tilted one
    // stays planted. Its shoulders are at 70% of its height. The lighter left facet and the darker
    // right facet are painted over the full shape. For a gem 46 wide and 116 high, the shoulders
    // are 81.2 above the foot.
    const gem = (x: number, foot: number, gw: number, gh: number, c: string, angle = 0): string =>
      `<g transform="rotate(${angle} ${x} ${foot})">${path(`M${x - gw / 2} ${foot}V${foot - gh * 0.7}L${x} ${foot - gh}L${x + gw / 2} ${foot - gh * 0.7}V${foot}z`, c)}${path(`M${x - gw / 2} ${foot}V${foot - gh * 0.7}L${x} ${foot - gh}L${x - gw * 0.08} ${foot - gh * 0.62}V${foot}z`, lighten(c, 0.45))}${path(`M${x + gw * 0.2} ${foot - gh * 0.6}V${foot}h${gw * 0.3}V${foot - gh * 0.7}z`, darken(c, 0.24), 'opacity=".8"')}</g>`;
    // Gems are painted from back to front: the tilted outer ones with feet at h - 44, the tall one
    // at h - 42, then the small ones at h - 38. A negative angle leans to the left. The rocks come
    // last among these and partly cover the outer feet.
    return (
      deck(w, h) +
      [30, w - 42].map((x) => shadedColumn(x, 60, 12, h - 108, timber, 3)).join('') +
      rect(42, 84, w - 84, h - 132, '#3f3a5a', 8) +
      softSpot(w / 2, 140, 110, 74, '#9a8aff', 0.75) +
      awning(8, 36, w - 16, 46, '#7a5fb0', '#cdbfe6') +
      gem(w / 2 - 46, h - 44, 30, 74, '#6fb8e8', -16) +
      gem(w / 2 + 50, h - 44, 32, 70, '#c77fe0', 16) +
      gem(w / 2 + 2, h - 42, 46, 116, '#8f8cf0') +
      gem(w / 2 - 22, h - 38, 22, 44, '#8fe0e8', -7) +
      gem(w / 2 + 28, h - 38, 22, 50, '#e0a0f0', 8) +
      shadedEllipse(w / 2 - 70, h - 36, 24, 14, '#6d6a78') +
      shadedEllipse(w / 2 + 74, h - 36, 26, 15, '#7a7686') +
      [
        [70, 108],
        [170, 100],
        [188, 140],
      ]
        .map(([x, y]) => path(`M${x} ${y - 8}q1 7 8 8q-7 1 -8 8q-1 -7 -8 -8q7 -1 8 -8z`, '#fff', 'opacity=".9"'))
        .join('') +
      emojiAt('pick', w - 34, h - 18, 38) +
      lantern(48, 102)
    );
  },
};

/** Text and icon of the button above each building. */
const LABELS: Record<CampBuildingName, [text: string, icon: string]> = {
  recruitment: ['招募', 'megaphone'],
  weapons: ['装备', 'crossed-swords'],
  food: ['食品', 'steaming-bowl'],
  exchange: ['交易', 'coin'],
  ammunition: ['弹药', 'bomb'],
  material: ['材料', 'wood'],
  medical: ['医疗', 'adhesive-bandage'],
  lab: ['研究', 'dna'],
  refine: ['淬炼', 'alembic'],
  crystal: ['晶块', 'gem-stone'],
};

/**
 * The coordinates are fixed for a picture of 148 by 60 and don't adapt to another size. The
 * pointer below the button ends at 74,59, in the middle of the width.
 */
const buildingButton = (text: string, icon: string): string =>
  rect(4, 9, 140, 46, '#1d2320', 21, 'opacity=".4"') +
  shadedRect(3, 3, 142, 46, '#3d4f5c', 21) +
  rect(7, 6, 134, 38, '#fbf1dc', 18) +
  rect(12, 8, 124, 7, '#ffffff', 3.5, 'opacity=".7"') +
  path('M64 48h20l-10 11z', '#3d4f5c') +
  emojiAt(icon, 36, 42, 38, 34) +
  textAt(92, 36, 30, text, '#5b4632');

/**
 * Returns markup without an outer svg element, so the same drawing can fill its own picture or be
 * nested in the smaller pop-up picture.
 */
export function drawCampBuilding(name: CampBuildingName): string {
  const { w, h } = CAMP_BUILDINGS[name];
  return drawings[name](w, h);
}

/**
 * Object.keys returns plain strings, so the cast is needed to index the tables. The order of the
 * names in CAMP_BUILDINGS becomes the order of the pictures.
 */
const names = Object.keys(CAMP_BUILDINGS) as CampBuildingName[];
/**
 * A building yields two or three pictures, and flatMap joins these lists into one flat array.
 */
export const campBuildings: Picture[] = names.flatMap((name) => {
  // The paths contain `type` and not the name, so two buildings with the same type would get the
  // same paths.
  const { type, w, h } = CAMP_BUILDINGS[name];
  const [text, icon] = LABELS[name];
  // Takes its own width and height, because the button and the pop-up picture differ in size from
  // the building.
  const picture = (path: string, pw: number, ph: number, svg: () => string, atlas = 'camp'): Picture => ({
    path: `img/${path}`,
    bundle: 'async',
    w: pw,
    h: ph,
    svg,
    atlas,
    overflow: true,
  });
  // The drawings are wrapped in functions, so nothing is drawn until `svg` is called. The pop-up
  // picture added below scales the whole building into 200 by 190 without distorting it: one of
  // 240 by 240 shrinks to 190 by 190 and is centred, with 5 free at each side.
  const list = [
    picture(`campBuild/camp_build_${type}_1`, w, h, () => drawCampBuilding(name)),
    picture(`ui_world/img_yindibt_${type}`, 148, 60, () => buildingButton(text, icon)),
  ];
  // Workshops also have a picture for their pop-up.
  if (type >= 3 && type <= 6)
    list.push(
      picture(
        `campBuild/img_gj_${type}`,
        200,
        190,
        () =>
          `<svg width="200" height="190" viewBox="0 0 ${w} ${h}" overflow="visible">${drawCampBuilding(name)}</svg>`,
        'workshops',
      ),
    );
  return list;
});
// This button has no entry in CAMP_BUILDINGS, so the loop above can't create it. It is added while
// the module loads, before an importer can read the finished list.
campBuildings.push({
  path: 'img/ui_world/img_yindibtfangshou',
  bundle: 'async',
  w: 148,
  h: 60,
  svg: () => buildingButton('防线', 'shield'),
  atlas: 'camp',
});
