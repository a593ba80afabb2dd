/**
 * Hairstyles. Each can have a part behind the head and a part in front of it. The origin is at the neck, the y axis
 * points down, and the head faces left.
 */
import { gradient, uniqueId } from '../kit';
import { darken, line, lighten, ellipse, path } from '../shapes';

/**
 * Hair and hats share this shape, and headOf stacks them with the hair first. Front parts are
 * drawn in that order and back parts in reverse, so with one hat the sequence is hat back, hair
 * back, face, hair front, hat front. A missing part draws nothing.
 */
export interface Worn {
  behind?: string;
  front?: string;
}

/** Draws a strand or a whole head of hair, lit from the upper left. `shine` is the path of a highlight. */
function lock(d: string, c: string, shine = ''): string {
  const [defs, fill] = gradient([lighten(c, 0.22), c, darken(c, 0.28)], [0.15, 0, 0.7, 1]);
  // The gradient travels with the path that uses it, so locks can be joined in any order. Without
  // a shine, no highlight is added.
  return defs + path(d, fill) + (shine && line(shine, lighten(c, 0.45), 5, 'opacity=".35"'));
}

/**
 * The back of the head, shared by short, messy, tied, bun, buns and quiff. It lies mostly right of
 * the neck because the face looks left. An edit here changes all six.
 */
const BACK = 'M-4 -110C36 -112 50 -88 47 -54C46 -34 40 -22 30 -18H8V-80Z';
const CROWN = 'M-28 -96Q-10 -106 10 -101';

/** Round curls, each shaded like a small ball. */
function curls(points: readonly (readonly [x: number, y: number, r: number])[], c: string): string {
  // One gradient serves every curl: its coordinates are fractions of the shape being filled, so
  // each circle gets its own highlight whatever its radius. Later points cover earlier ones.
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}" cx=".35" cy=".3" r=".75"><stop offset="0" stop-color="${lighten(c, 0.35)}"/>` +
    `<stop offset=".6" stop-color="${c}"/><stop offset="1" stop-color="${darken(c, 0.3)}"/></radialGradient></defs>` +
    points.map(([x, y, r]) => ellipse(x, y, r, r, `url(#${id})`)).join('')
  );
}

/**
 * Every style is a function of the colour, called anew for each drawing so that gradient ids
 * aren't reused. headOf falls back to none when a look has no hair.
 */
export const HAIR = {
  none: (): Worn => ({}),
  /** Hair that is visible below a hat. */
  underHat: (c: string): Worn => ({
    behind: lock('M8 -84H40C50 -66 46 -34 32 -18H8Z', darken(c, 0.15)),
    front:
      lock('M32 -54C30 -60 25 -60 21 -50L16 -54Q18 -66 16 -80H38Q40 -66 38 -58Z', c) +
      lock('M-37 -56q-6 -10 -3 -24h6q3 12 -3 24z', c),
  }),
  /** Neat hair with a parting on the near side. */
  short: (c: string): Worn => ({
    behind: lock(BACK, darken(c, 0.15)),
    front: lock(
      'M33 -52C31 -60 25 -60 21 -50L16 -52Q17 -66 10 -73Q-12 -84 -30 -72Q-38 -70 -38 -54L-42 -56C-50 -92 -32 -110 -2 -110C30 -112 46 -90 41 -58Z',
      c,
      CROWN,
    ),
  }),
  // The outline zigzags left across the fringe, then returns right over the spikes on top. The two
  // strings form a single path.
  messy: (c: string): Worn => ({
    behind: lock(BACK, darken(c, 0.15)),
    front: lock(
      'M33 -50C31 -60 25 -60 21 -48L15 -54L13 -68L4 -60L0 -74L-13 -58L-16 -73L-29 -56L-32 -68L-40 -50L-44 -66' +
        'Q-52 -84 -40 -92L-48 -102L-30 -103L-30 -116L-14 -108L-2 -122L10 -109L26 -116L27 -103L42 -100L38 -88Q48 -74 40 -56Z',
      c,
      CROWN,
    ),
  }),
  // The opacity sits on a group because lock has no setting for it, and it lets a little of the
  // skull show through. The outline stays close to the head, peaking near y = -99 where short
  // reaches -110.
  buzz: (c: string): Worn => ({
    front:
      `<g opacity=".9">` +
      lock(
        'M30 -54C28 -62 24 -62 21 -54L17 -58Q18 -72 8 -78Q-14 -85 -32 -76L-39 -62C-44 -88 -30 -99 -2 -99C26 -99 38 -84 36 -58Z',
        c,
      ) +
      `</g>`,
  }),
  /** A ring of hair around a bald top. */
  ring: (c: string): Worn => ({
    behind: lock('M22 -74C44 -82 50 -60 44 -40C40 -26 30 -20 20 -22Z', darken(c, 0.1)),
    front:
      lock('M31 -52C29 -60 25 -60 21 -50L17 -56Q18 -70 26 -76Q40 -72 36 -56Z', c) +
      lock('M-38 -54q-6 -12 1 -20q5 6 3 18z', c),
  }),
  /** Shoulder-length hair. */
  long: (c: string): Worn => ({
    behind: lock(
      'M-6 -110C42 -114 56 -80 52 -44C50 -14 54 4 46 14C30 22 6 16 -4 8L-34 6C-46 0 -46 -20 -44 -46Z',
      darken(c, 0.12),
    ),
    front: lock(
      'M36 -8C34 -26 24 -44 22 -58Q14 -70 2 -80Q-8 -66 -38 -60L-44 -52C-52 -92 -32 -110 -2 -110C34 -112 50 -84 45 -44Q46 -18 36 -8Z',
      c,
      CROWN,
    ),
  }),
  // The front hangs down on both sides of the face to about y = -6, while its inner edge near y =
  // -60 leaves the face open.
  bob: (c: string): Worn => ({
    behind: lock(
      'M-6 -110C42 -114 56 -80 52 -46C52 -22 50 -8 40 -4C20 -2 -20 -2 -36 -8C-46 -18 -46 -30 -44 -46Z',
      darken(c, 0.12),
    ),
    front: lock(
      'M34 -6C22 -14 22 -40 20 -60Q-10 -66 -37 -60Q-40 -36 -38 -14Q-46 -12 -47 -22C-54 -92 -34 -110 -2 -110C36 -112 52 -84 48 -44Q48 -12 34 -6Z',
      c,
      CROWN,
    ),
  }),
  /** Hair combed tightly back. */
  tied: (c: string): Worn => ({
    behind: lock(BACK, darken(c, 0.15)),
    front: lock(
      'M33 -52C31 -60 25 -60 21 -52Q18 -70 4 -80Q-14 -76 -38 -60L-42 -56C-50 -92 -32 -109 -2 -109C30 -111 46 -90 41 -58Z',
      c,
      CROWN,
    ),
  }),
  // The bun is drawn before the back hair, which hides its lower part. With centre y = -116 and
  // radius 19 it rises to -135, well above the crown at about -109.
  bun: (c: string): Worn => ({
    behind: curls([[24, -116, 19]], c) + lock(BACK, darken(c, 0.15)),
    front: lock(
      'M33 -52C31 -60 25 -60 21 -52Q20 -68 6 -78Q-12 -72 -38 -58L-42 -56C-50 -92 -32 -109 -2 -109C30 -111 46 -90 41 -58Z',
      c,
      CROWN,
    ),
  }),
  buns: (c: string): Worn => ({
    behind:
      curls(
        [
          [36, -104, 18],
          [-36, -106, 15],
        ],
        c,
      ) + lock(BACK, darken(c, 0.15)),
    front: lock(
      'M33 -46C31 -58 25 -58 21 -46Q20 -60 14 -64Q-12 -60 -38 -58L-42 -50C-50 -92 -32 -109 -2 -109C30 -111 46 -90 41 -58Z',
      c,
      CROWN,
    ),
  }),
  // The darker curls at the back fill the outline, and the front ones frame the face. Over the
  // forehead, the curls at y = -80 with radius 12 end at -68, just clear of the soft brows.
  perm: (c: string): Worn => ({
    behind: curls(
      [
        [44, -60, 15],
        [46, -80, 15],
        [42, -40, 14],
        [34, -24, 12],
        [30, -104, 17],
        [8, -114, 17],
        [-16, -112, 17],
        [-36, -100, 16],
      ],
      darken(c, 0.1),
    ),
    front: curls(
      [
        [40, -64, 12],
        [37, -48, 11],
        [-42, -64, 10],
        [-45, -80, 12],
        [38, -84, 14],
        [26, -98, 15],
        [6, -102, 16],
        [-16, -100, 16],
        [-34, -90, 15],
        [-32, -74, 11],
        [-15, -80, 12],
        [2, -80, 12],
        [18, -76, 12],
        [28, -68, 10],
      ],
      c,
    ),
  }),
  // The tuft rises further than the other crowns, towards the upper left, so it has its own
  // highlight instead of CROWN.
  quiff: (c: string): Worn => ({
    behind: lock(BACK, darken(c, 0.15)),
    front: lock(
      'M33 -52C31 -60 25 -60 21 -48L16 -52Q18 -68 8 -74Q-14 -80 -37 -66L-40 -56Q-46 -78 -44 -88Q-64 -104 -44 -118Q-20 -130 8 -116C36 -112 46 -90 41 -58Z',
      c,
      'M-44 -106Q-22 -120 4 -108',
    ),
  }),
  // The lower edge runs back from (36, -82) over the skull to (-34, -76), leaving the sides bare.
  mohawk: (c: string): Worn => ({
    front: lock(
      'M-34 -76Q-48 -92 -46 -106L-36 -102L-34 -122L-20 -110L-10 -132L2 -114L18 -130L22 -110L38 -116L34 -98L46 -92L36 -82Q20 -104 -8 -100Q-26 -96 -34 -76Z',
      c,
      'M-30 -98Q-10 -112 14 -106',
    ),
  }),
} as const;
export type HairStyle = keyof typeof HAIR;

/**
 * Beards are plain strings, not Worn: headOf draws them over the finished face but under the front
 * hair and hats.
 */
export const beard = {
  // The beard covers the mouth drawn by face(), around (-10, -20), so a lip line is added on top.
  // It has to come after the lock.
  full: (c: string): string =>
    lock(
      'M22 -44Q24 -22 10 -23Q-6 -31 -18 -29Q-32 -26 -37 -44C-42 -16 -40 8 -26 12Q-8 18 10 11Q28 4 28 -24Q28 -38 22 -44Z',
      c,
    ) + line('M-19 -17Q-10 -13 -1 -18', '#8d3346', 3.6),
  // At a fifth of full opacity the mouth shows through, so no new lip line is needed.
  stubble: (c: string): string =>
    path(
      'M24 -38Q24 -18 6 -25Q-8 -30 -18 -27Q-34 -18 -38 -36C-42 -12 -32 4 -18 4H12C26 2 30 -14 24 -38Z',
      c,
      'opacity=".2"',
    ),
  moustache: (c: string): string =>
    lock('M-9 -27Q-2 -31 8 -26Q14 -22 16 -17Q2 -16 -9 -21Q-20 -15 -32 -17Q-28 -23 -24 -26Q-16 -31 -9 -27Z', c),
  // Hangs to about y = 40, below the neck. The head's box in heroFigure ends at y = 50, which
  // limits how long a beard can be.
  long: (c: string): string =>
    lock(
      'M22 -40Q22 -24 8 -26Q-6 -31 -18 -29Q-32 -26 -37 -40C-44 -10 -40 22 -24 34Q-14 46 -8 30Q0 46 10 30C26 18 32 -12 22 -40Z',
      c,
    ) + line('M-18 -18Q-10 -15 -2 -19', '#8d3346', 3.4),
};
