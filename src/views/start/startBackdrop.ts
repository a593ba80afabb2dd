import {
  assets,
  type Bundle,
  Component,
  component,
  director,
  Skeleton,
  viewport,
  type Node,
  type NodeSpec,
} from '../../engine';
import { image, node } from '../../ui';

const FIRE = { x: 0, y: -116 };
const EMBERS = 12;
/** Lifetime of an ember in seconds. */
const EMBER_LIFE = 2.6;

const figure = (name: string, x: number, y: number, scale: number, faces: 1 | -1 = 1): NodeSpec =>
  node(name, { x, y, scaleX: scale * faces, scaleY: scale }, [], [component(Skeleton)]);

/** Seconds until a figure that failed to load is requested again. */
const RETRY_AFTER = 2;

/** Zombies that walk outside the fence. Their speed is in units per second. */
const ZOMBIES = [
  { name: 'lurker_a', x: -60, speed: -9 },
  { name: 'lurker_b', x: 96, speed: 7 },
];
const PATROL_HALF_WIDTH = 470;

/** Height for which the scene is designed, and the maximum height that it fills without being scaled up. */
const DESIGN_HEIGHT = 1280;
const MAX_HEIGHT = 1700;
/**
 * Height of the campers' feet in the scene, and their minimum distance from the lower edge, where the start panel is
 * located.
 */
const FEET_Y = -170;
const FEET_ABOVE_EDGE = 470;
/** Half the height of the title, including the light around it, and its distance from the upper edge. */
const TITLE_HALF_HEIGHT = 150;
const TITLE_MARGIN = 38;

/**
 * The camp at night, behind the whole start screen. It needs only the "start" bundle, so it can appear before anything
 * else has loaded.
 */
export class StartBackdrop extends Component {
  private readonly title = this.find('img_title');
  private readonly glow = this.find('img_glow');
  private readonly flames = [0, 1, 2].map((i) => this.find(`img_flame${i}`));
  private readonly embers = this.find('n_embers').children;
  private readonly zombies = ZOMBIES.map(({ name, speed }) => ({ node: this.find(name), speed }));

  override onLoad(): void {
    const loadSkeletons = (at: Node): void => {
      const skeleton = at.getComponent(Skeleton);
      if (skeleton) this.loadFigure(skeleton);
      at.children.forEach(loadSkeletons);
    };
    loadSkeletons(this.node);
  }

  private loadFigure(skeleton: Skeleton): void {
    const { name } = skeleton.node;
    assets.bundle('start')?.load('skeleton', `spine/start/${name}`, (_error, data) => {
      if (!this.valid) return;
      if (!data) {
        this.scheduleOnce(() => this.loadFigure(skeleton), RETRY_AFTER);
        return;
      }
      skeleton.data = data;
      const walks = name.startsWith('lurker');
      skeleton.timeScale = walks ? 0.45 : 1;
      skeleton.play(walks ? 'move' : 'idle', true);
    });
  }

  /**
   * Fits the scene to the screen. A short screen shows a smaller camp above the start panel. A tall screen shows more
   * sky.
   */
  private fit(height: number): void {
    const { node, title } = this;
    const isShort = height < DESIGN_HEIGHT;
    const k = isShort ? (height / DESIGN_HEIGHT) ** 1.5 : Math.max(1, height / MAX_HEIGHT);
    node.scale = k;
    node.y = isShort ? FEET_ABOVE_EDGE - height / 2 - FEET_Y * k : 0;
    const slack = isShort ? 0 : (height - DESIGN_HEIGHT) * 0.2;
    title.y = (height / 2 - TITLE_MARGIN - TITLE_HALF_HEIGHT * k - slack - node.y) / k;
  }

  override update(dt: number): void {
    const { time } = director;
    this.fit(viewport.height);
    this.flames.forEach((flame, i) => {
      const t = time * (7 + i * 2.3) + i * 2;
      flame.scaleY = 1 + 0.07 * Math.sin(t) + 0.05 * Math.sin(t * 1.73);
      flame.scaleX = 1 - 0.05 * Math.sin(t * 0.83);
      flame.angle = 2.2 * Math.sin(t * 0.41);
    });
    this.glow.opacity = 190 + 40 * Math.sin(time * 5.1) + 22 * Math.sin(time * 11.7);
    this.embers.forEach((ember, i) => {
      const age = (time / EMBER_LIFE + i / EMBERS) % 1;
      ember.setPosition(Math.sin(i * 2.4 + age * 5) * (12 + 34 * age) + (i % 3) * 8 - 8, 60 + age * 260);
      ember.opacity = 255 * Math.min(1, age * 8) * (1 - age);
      ember.scale = 1.1 - 0.7 * age;
    });
    for (const zombie of this.zombies) {
      zombie.node.x += zombie.speed * dt;
      if (Math.abs(zombie.node.x) > PATROL_HALF_WIDTH)
        zombie.speed = -Math.sign(zombie.node.x) * Math.abs(zombie.speed);
      zombie.node.scaleX = Math.abs(zombie.node.scaleX) * (zombie.speed < 0 ? 1 : -1);
    }
  }
}

export const startBackdrop: NodeSpec = node(
  'n_view',
  { group: 'ui' },
  [
    image('img_city', 'img/start/start_city'),
    ...ZOMBIES.map(({ name, x }) => figure(name, x, 56, 0.72)),
    image('img_camp', 'img/start/start_camp'),
    figure('camper_fireworksGirl', -26, -64, 0.86),
    figure('camper_clerk', 146, -124, 1),
    figure('camper_firefighter', -146, -118, 1, -1),
    figure('camper_dog', 276, -196, 0.9),
    image('img_glow', 'img/start/start_glow', { x: FIRE.x, y: FIRE.y + 50, w: 520, h: 400 }),
    node('n_fire', { ...FIRE }, [
      ...[0, 1, 2].map((i) => image(`img_flame${i}`, `img/start/start_flame${i}`, { anchorY: 0 })),
      node(
        'n_embers',
        {},
        Array.from({ length: EMBERS }, () => image('img', 'img/start/start_ember')),
      ),
    ]),
    image('img_title', 'img/start/start_title', { y: 452 }),
  ],
  [component(StartBackdrop)],
);

const promisify = <T>(call: (resolve: (error: Error | null, asset: T | null) => void) => void): Promise<T> =>
  new Promise((done, reject) => call((error, asset) => (asset ? done(asset) : reject(error))));

export const loadStartBundle = (): Promise<Bundle> => promisify((done) => assets.loadBundle('start', done));

/** Loads the pictures that the start screen needs before it can appear. */
export async function loadStartPictures(): Promise<void> {
  const bundle = await loadStartBundle();
  const pictures = ['start_city', 'start_camp', 'start_title'];
  await Promise.all(pictures.map((name) => promisify((done) => bundle.load('frame', `img/start/${name}`, done))));
}
