/** A small scene in which engine.test.ts checks pixels, touches, keys and sound. */
import {
  assets,
  audio,
  Camera,
  component,
  director,
  EditBox,
  input,
  instantiate,
  Label,
  Mask,
  memorySource,
  Node,
  Sprite,
  preloadTextures,
  type NodeSpec,
} from '../../src/engine';
import { browserSource } from '../../src/engine/render/browser-source';
import { showInPage } from '../../src/engine/render/window';

const page = document.createElement('canvas');
page.width = page.height = 64;
/**
 * The left half is opaque red and the right half is blue at 50% opacity. The frames below lie 4
 * pixels inside their half: x runs from 4 to 28 for red and from 36 to 60 for blue.
 */
const paint = page.getContext('2d')!;
paint.fillStyle = '#f00';
paint.fillRect(0, 0, 32, 32);
paint.fillStyle = 'rgba(0, 0, 255, 0.5)';
paint.fillRect(32, 0, 32, 32);

const contexts: AudioContext[] = [];
const Original = AudioContext;
// Records the contexts that are created from here on, so that the tests can read their state and
// clock. It must be in place before the speaker is created.
window.AudioContext = class extends Original {
  constructor(options?: AudioContextOptions) {
    super(options);
    contexts.push(this);
  }
};

showInPage();
audio.createSpeaker();
assets.source = {
  ...memorySource({
    'a/index.json': {
      pages: ['page', 'later'],
      frames: {
        'img/red': [0, 4, 4, 24, 24, 1],
        'img/blue': [0, 36, 4, 24, 24, 1],
        'img/later': [1, 4, 4, 24, 24, 1],
      },
      skeletons: {},
      json: {},
      audio: {},
    },
  }),
  // Ignores the requested name, so 'page' and 'later' both show the canvas above.
  image: () => browserSource('').image(page.toDataURL()),
};

/**
 * `spec` can override the size of 100 × 100, but its own `components` would be replaced by the
 * sprite.
 */
const spriteSpec = (picture: string, spec: NodeSpec, props: Partial<Sprite> = {}): NodeSpec => ({
  width: 100,
  height: 100,
  ...spec,
  components: [component(Sprite, { picture, ...props })],
});
const scene = new Node('scene');
// The camera and the 'world' sprite share x = 1000, so the sprite appears at (0, 300) from the
// centre of the screen.
scene.addChild(instantiate({ x: 1000, components: [component(Camera)] }));
scene.addChild(instantiate(spriteSpec('img/red', { name: 'world', x: 1000, y: 300 })));
// Blue lies over red at x = 200 to show blending. The mask reaches 25 units from the centre, so
// (20, 20) is red and (40, 40) is background.
scene.addChild(
  instantiate({
    group: 'ui',
    children: [
      spriteSpec('img/red', { x: -200 }, { grey: true }),
      spriteSpec('img/red', { x: 200 }),
      spriteSpec('img/blue', { x: 200 }),
      { width: 50, height: 50, components: [component(Mask)], children: [spriteSpec('img/red', {})] },
      { x: 0, y: -200, components: [component(Label, { text: '国', size: 100 })] },
      {
        name: 'field',
        y: -400,
        width: 300,
        height: 80,
        components: [component(EditBox, { maxLength: 4 })],
        children: [{ components: [component(Label)] }],
      },
    ],
  }),
);
director.runScene(scene);

const hidden = instantiate({ active: false, children: [spriteSpec('img/later', {})] });
scene.addChild(hidden);

let taps = 0;
scene.getChildByName('world')!.on('touchend', () => taps++);
const keys: string[] = [];
input.onKey((key, down) => keys.push(`${key} ${down}`));
// The tests reach these values as globals, by evaluating strings such as 'state()'.
Object.assign(window, {
  keys,
  contexts,
  state: () => ({
    taps,
    text: scene.findDeep('field')!.getComponent(EditBox)!.text,
    sound: contexts.map((c) => c.state).join(),
  }),
  /** Uploads the pictures of a hidden screen, as the loading screen does. Returns true when all are uploaded. */
  preload: () => preloadTextures(hidden),
  isUploaded: () => assets.frame('img/later')!.texture.handle !== null,
  /** Time on the audio clock in seconds. This clock keeps its speed even on a busy machine. */
  soundTime: () => contexts[0].currentTime,
  ready: new Promise<void>((done) => assets.loadBundle('a', () => done())),
});
