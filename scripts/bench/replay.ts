/*
 * Draws recorded quads again as plain PixiJS sprites, with one solid-coloured texture per recorded
 * texture number. A pool of sprites, as large as the fullest frame needs, is created up front and
 * reused. `replay` shows one recorded frame per animation frame until the requested count is
 * reached.
 */
import { Application, Sprite, Texture } from 'pixi.js';
import { VALUES_PER_QUAD, type RecordedFrames } from './recorded-frames';

const SIZE = 16;

/**
 * Opens recorded frames in a page that only uses PixiJS. The page's `replay(count)` draws `count` frames and repeats
 * the recording if necessary.
 */
export async function openReplay({ frames, textureCount }: RecordedFrames): Promise<void> {
  const app = new Application();
  await app.init({ width: innerWidth, height: innerHeight, preference: 'webgl', autoStart: false });
  document.body.append(app.canvas);
  app.stage.position.set(innerWidth / 2, innerHeight / 2);
  // Recorded coordinates are treated as a view 720 wide with its origin in the centre: in a window
  // 360 wide, everything is drawn at half size.
  app.stage.scale.set(innerWidth / 720);
  const textures = Array.from({ length: textureCount }, (_, i) => {
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = SIZE;
    const paint = canvas.getContext('2d')!;
    paint.fillStyle = `hsl(${i * 47} 60% 50%)`;
    paint.fillRect(0, 0, SIZE, SIZE);
    return Texture.from(canvas);
  });
  const sprites = Array.from(
    { length: Math.max(...frames.map((f) => f.length / VALUES_PER_QUAD)) },
    () => new Sprite(),
  );
  app.stage.addChild(...sprites);

  let shown = 0;
  const draw = (frame: number[]): void => {
    for (let i = 0, at = 0; i < sprites.length; i++, at += VALUES_PER_QUAD) {
      const sprite = sprites[i];
      const isShown = at < frame.length;
      if (sprite.visible !== isShown) sprite.visible = isShown;
      if (!isShown) continue;
      const texture = textures[frame[at + 6]];
      if (sprite.texture !== texture) sprite.texture = texture;
      sprite.position.set(frame[at], frame[at + 1]);
      sprite.rotation = frame[at + 2];
      // A quad 40 wide gets a scale of 40 / 16 = 2.5.
      sprite.scale.set(frame[at + 3] / SIZE, frame[at + 4] / SIZE);
      sprite.alpha = frame[at + 5];
    }
    app.render();
  };
  const replay = (count: number): Promise<void> =>
    new Promise((done) => {
      const next = (): void => {
        // `shown` lives outside `replay`, so a second call continues where the first one stopped.
        // The remainder wraps around to the first frame.
        draw(frames[shown++ % frames.length]);
        // `count` must be a positive whole number: 0 would become -1, and the promise would never
        // resolve.
        if (--count) requestAnimationFrame(next);
        else done();
      };
      requestAnimationFrame(next);
    });
  Object.assign(window, { replay });
}
