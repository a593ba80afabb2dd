import type { Align, Label } from '../visuals/label';
import { charWidth, BASELINE_TO_MIDDLE } from '../visuals/font';
import type { Glyph, GlyphAtlas } from './glyphs';
import type { Batcher } from './batcher';

/** The glyphs of a label and their positions in glyph pixels, reused until the label changes. */
export interface GlyphRun {
  version: number;
  generation: number;
  align: Align;
  size: number;
  outline: number;
  /** Scale of the label on the screen when it was last drawn. */
  scale: number;
  glyphs: Glyph[];
  outlines: Glyph[];
  x: number[];
  y: number[];
}

const SLANT = 0.2;
/** Glyphs are stored at these scales. For scales in between, usually the next larger glyph is scaled down. */
const STEPS = [0.5, 1, 2, 4];
/** A stored glyph can be enlarged by this factor without a visible difference. */
const MAX_UPSCALE = 1.15;
/**
 * Maximum stored scale for labels that are growing or shrinking, because blurred edges aren't visible during the
 * movement.
 */
const MAX_MOVING_STEP = 2;
/** `GlyphRun.version` while some lines are missing. The label is then laid out again in the next frame. */
const UNFINISHED = -1;
/** Maximum font size of stored glyphs, in pixels. Larger text is scaled up. */
const MAX_FONT_PIXELS = 300;

/** Number of glyph pixels per design unit of the text. */
function pixelsPerUnit({ run, size, shrinkFactor }: Label, batcher: Batcher): number {
  const { scale } = batcher;
  let step = STEPS[0];
  for (let i = 1; i < STEPS.length && step * MAX_UPSCALE < scale; i++) step = STEPS[i];
  if (step > MAX_MOVING_STEP && run?.scale !== scale) step = MAX_MOVING_STEP;
  return Math.min(batcher.pixelRatio * step, MAX_FONT_PIXELS / (size * shrinkFactor));
}
const sizeAt = (label: Label, perUnit: number): number =>
  Math.round(label.size * label.shrinkFactor * perUnit * 100) / 100;

/** Characters that are prerendered for empty labels, because most of these labels will show numbers. */
const NUMBERS = '0123456789';

/** Draws up to `count` characters of a label that aren't stored yet. Returns the number of characters drawn. */
export function prerenderGlyphs(label: Label, batcher: Batcher, glyphs: GlyphAtlas, count: number): number {
  batcher.setTransform(label.node);
  const perUnit = pixelsPerUnit(label, batcher);
  const edge = Math.round(label.outline * perUnit);
  glyphs.frameId = batcher.frameId;
  let drawn = 0;
  for (const width of edge ? [0, edge] : [0]) {
    const set = glyphs.glyphSet(label.font, label.bold, sizeAt(label, perUnit), width);
    for (const char of label.text || NUMBERS) {
      if (set.glyphs.has(char)) continue;
      if (drawn === count) return drawn;
      glyphs.glyph(set, char, true);
      drawn++;
    }
  }
  return drawn;
}

/**
 * Draws a label: first all shadows, then all outlines, then all characters. In this order, no outline covers a
 * neighbouring character.
 */
export function drawText(label: Label, batcher: Batcher): void {
  const glyphs = batcher.glyphs;
  if (!glyphs) return;
  const node = label.node;
  let run = label.run;
  const perUnit = pixelsPerUnit(label, batcher);
  const size = sizeAt(label, perUnit);
  const edge = Math.round(label.outline * perUnit);
  if (
    !run ||
    run.version !== label.version ||
    run.generation !== glyphs.generation ||
    run.align !== label.align ||
    run.size !== size ||
    run.outline !== edge
  ) {
    run = label.run = layoutGlyphs(label, batcher, size, edge);
  }
  run.scale = batcher.scale;

  // Length of a glyph pixel in design units. It equals a screen pixel unless the node is scaled.
  const unit = 1 / perUnit;
  const left = -node.anchorX * node.width;
  const middle = (0.5 - node.anchorY) * node.height;
  const x = label.align === 'left' ? left : label.align === 'right' ? left + node.width : left + node.width / 2;
  batcher.snapToPixel(x, middle);
  const slant = label.italic ? SLANT : 0;
  if (label.shadow > 0) {
    batcher.setColor(label.shadowColor);
    batcher.drawGlyphs(edge ? run.outlines : run.glyphs, run.x, run.y, x, middle - label.shadow, unit, slant);
  }
  if (edge) {
    batcher.setColor(label.outlineColor);
    batcher.drawGlyphs(run.outlines, run.x, run.y, x, middle, unit, slant);
  }
  batcher.setColor(node.color);
  batcher.drawGlyphs(run.glyphs, run.x, run.y, x, middle, unit, slant);
}

/**
 * Finds the glyphs of a label, and calculates their positions relative to its alignment point, with y downwards. If a
 * glyph is missing, the remaining lines are added in the next frames.
 */
function layoutGlyphs(label: Label, batcher: Batcher, size: number, outline: number): GlyphRun {
  const glyphs = batcher.glyphs!;
  glyphs.frameId = batcher.frameId;
  const { align, font, bold, lines, widths } = label;
  const run: GlyphRun = {
    version: label.version,
    generation: glyphs.generation,
    align,
    size,
    outline,
    scale: 0,
    glyphs: [],
    outlines: [],
    x: [],
    y: [],
  };
  const plain = glyphs.glyphSet(font, bold, size, 0);
  const edged = outline ? glyphs.glyphSet(font, bold, size, outline) : plain;
  const perUnit = size / (label.size * label.shrinkFactor);
  const height = label.lineHeight * label.shrinkFactor * perUnit;
  for (let i = 0; i < lines.length; i++) {
    const lineStart = run.x.length;
    const width = widths[i] * label.shrinkFactor * perUnit;
    let x = align === 'left' ? 0 : align === 'right' ? -width : -width / 2;
    const y = Math.round((i + 0.5 - lines.length / 2) * height + BASELINE_TO_MIDDLE * size);
    for (const char of lines[i]) {
      if (char !== ' ') {
        const glyph = glyphs.glyph(plain, char);
        const outlined = outline ? glyphs.glyph(edged, char) : glyph;
        if (!glyph || !outlined) {
          batcher.isIncomplete = true;
          run.version = UNFINISHED;
          for (const part of [run.glyphs, run.outlines, run.x, run.y]) part.length = Math.min(part.length, lineStart);
          return run;
        }
        run.glyphs.push(glyph);
        if (outline) run.outlines.push(outlined);
        run.x.push(Math.round(x));
        run.y.push(y);
      }
      x += charWidth(font, bold, char) * size;
    }
  }
  return run;
}
