/** Draws the hands that hold a gun, and the robotic arm. */
import { limb, type Shades } from '../rig';
import { darken, line, lighten, mix, ellipse, rect } from '../shapes';
import { toSvg } from '../source';
import { ELBOW, FAR_HAND } from './stance';

const fist = ([light, dark]: Shades): string =>
  ellipse(0, 0, 8, 7.5, mix(light, dark, 0.2)) +
  ellipse(-1.4, -2, 5.6, 4.6, light) +
  line('M-6 1.5h9M-5 4.6h7', dark, 1.6, 'opacity=".8"');

/** Draws both hands and the near forearm. The gun points left, and its grip is at (0, 0). */
export function gunHands(sleeve: Shades, hand: Shades): string {
  const [ex, ey] = [ELBOW[0], -ELBOW[1]];
  const length = Math.hypot(ex, ey);
  // Angle of the forearm between elbow and grip.
  const angle = (Math.atan2(-ex, -ey) * -180) / Math.PI;
  return (
    `<g transform="translate(${ex} ${ey}) rotate(${angle})">${toSvg(limb(length - 5, 8.8, 7.6, sleeve).svg)}</g>` +
    fist(hand) +
    `<g transform="translate(${FAR_HAND[0]} ${-FAR_HAND[1] + 4}) scale(.9)">${fist(hand.map((c) => darken(c, 0.06)) as unknown as Shades)}</g>`
  );
}

/** The robotic arm with its gun. It is above the shoulder and points right. */
export function roboticGunArm(): string {
  // The bone turns this picture upside down, so the hose at its top ends at the hero's back.
  return (
    line('M-12 -2Q-36 -26 -8 -42Q16 -52 36 -46', '#59637a', 11) +
    line('M-14 -5Q-31 -26 -6 -39Q16 -48 34 -43', '#8d97ad', 3) +
    ellipse(38, -46, 9, 9, '#3c4458') +
    rect(-22, -8, 44, 30, '#e9973a', 9) +
    rect(-22, 13, 44, 9, lighten('#e9973a', 0.4), 5) +
    rect(18, 4, 27, 17, '#4c566c', 5) +
    rect(18, 15, 27, 5, '#7d889f', 3) +
    rect(39, 1, 7, 23, '#343c50', 3) +
    ellipse(-4, 6, 6, 6, '#343c50') +
    ellipse(-4, 6, 3, 3, '#7ff0ff')
  );
}

/** The robotic arm with a claw instead of the gun. It points left. */
export function roboticClaw(): string {
  return (
    line('M20 10Q30 -34 -10 -28', '#59637a', 12) +
    line('M23 6Q28 -34 -8 -31', '#8d97ad', 3.4) +
    ellipse(20, 12, 10, 10, '#3c4458') +
    rect(-30, -42, 28, 26, '#e9973a', 8) +
    rect(-30, -42, 28, 8, lighten('#e9973a', 0.4), 4) +
    line('M-30 -38Q-52 -44 -58 -30M-30 -20Q-50 -12 -58 -24', '#4c566c', 8) +
    ellipse(-15, -29, 5, 5, '#343c50') +
    ellipse(-15, -29, 2.6, 2.6, '#7ff0ff')
  );
}
