import { enums, settings } from '../../configs';
import { app, assets, audio, env, Label, requests, ProgressBar, scenes, tween, prerenderTexts } from '../../engine';
import type { Bundle, NodeSpec } from '../../engine';
import { button, COLOR, image, label, node, popup, row, dimmer } from '../../ui';
import { AD } from '../../ad/AD';
import type { GD } from '../../center/GD';
import { canStoreSave } from '../../center/record/store';
import { BaseView } from '../host/baseView';
import { com_loading } from './com_loading';
import { withBootPicture, bootNode, bootBar, bootButton } from './bootPieces';

const HEALTH_NOTICE =
  '健康游戏忠告 抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。\n适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。';
/** Milliseconds after which the player may repeat a slow step. */
const STEP_TIMEOUT = 15_000;
/** Nodes that fade out when the player enters the camp, and the duration in seconds. */
const FADING_NODES = ['n_start', 'nodeTopTip', 'n_top1', 'btn_beiAn', 'nodeBottomTip2', 'nodeBottomTip'];
const FADE_TIME = 0.15;
/**
 * The sound is prepared and the age rating is rendered this many seconds after the start panel has appeared, so that
 * both are ready when the player needs them.
 */
const SOUND_AFTER = 0.2;
const PRERENDER_AFTER = 0.4;
/** Performance mark: the start button is visible. */
const READY_MARK = 'start panel';
/**
 * Pictures and skeletons that the camp needs before it opens. One picture per atlas page is enough. The UI kit comes
 * first, because pop-ups on the start screen also need it.
 */
const CAMP_PICTURES = ['ui_button_amber', 'dec_53', 'camp_build_1_1', 'img_item_1', 'ui_stick', 'frame_1'];
const CAMP_SKELETON_FOLDERS = ['spine/effect', 'spine/role'];
/**
 * One picture of each atlas page that new players see in the first minute, in order of appearance. These pictures load
 * after everything that the camp needs, when the network would otherwise be idle.
 */
const NEXT_PICTURES = ['chest1Front', 'glow', 'spark', 'meleeWeapon_1', 'img_petBandage', 'img_rSkillRange1_1'];

/** A step that has failed or is slow. It exists until the step succeeds or is repeated. */
interface FailedStep {
  why: string;
  resolve(worked: boolean): void;
}

/** An error with a message from the service, which is shown to the player. */
class ServiceMessage extends Error {}

type Done = (error: Error | null) => void;
const promisify = (call: (done: Done) => void): Promise<void> =>
  new Promise((resolve, reject) => call((error) => (error ? reject(error) : resolve())));

const loadPicture = (bundle: Bundle, name: string): Promise<void> =>
  promisify((done) => bundle.load('frame', bundle.frameByName(name)!.path, (...[error]) => done(error)));

const campParts = (gd: GD, bundle: Bundle): (() => Promise<void>)[] => [
  () => promisify((done) => scenes.preload('game', done)),
  () => promisify((done) => gd.mgr_res.loadDelayBundle(done)),
  () => promisify((done) => gd.loadLevels(done)),
  ...CAMP_PICTURES.map((name) => () => loadPicture(bundle, name)),
  ...CAMP_SKELETON_FOLDERS.map(
    (path) => () =>
      promisify((done) => bundle.loadFolder('skeletonWithoutTextures', path, (...[error]) => done(error))),
  ),
];

const link = (name: string, text: string): NodeSpec =>
  node(name, { w: text.length * 23, h: 72 }, [label('lbl', text, { size: 24, color: COLOR.gold })]);

const progressPanel = node('n_progess', { bottom: 296, w: 560, h: 80 }, [
  bootBar('progress', {}, [image('img_light', 'img/start/start_glint')]),
  label('lbl_progress', '0%', { style: 'outlined', y: 1 }),
  label('lbl_step', '', { style: 'outlined', y: 42 }),
]);

const failPanel = node('n_fail', { active: false, bottom: 276, w: 600, h: 220 }, [
  label('lbl_fail', '', { style: 'outlined', size: 28, y: 78, w: 620, h: 76 }),
  bootButton('btn_retry', '重试', { w: 240 }),
]);

const choicePanel = node('n_copies', { active: false, bottom: 276, w: 640, h: 220 }, [
  label('lbl_copies', '两台设备的进度不一样，只能留下一份\n选哪一份继续？', {
    style: 'outlined',
    size: 28,
    y: 92,
    w: 620,
    h: 84,
  }),
  bootButton('btn_own', '', { x: -160, w: 300 }),
  bootButton('btn_other', '', { x: 160, w: 300 }),
]);

const startPanel = node('n_start', { active: false, bottom: 776, w: 720, h: 0 }, [
  node('n_pulse', { y: -352 }, [
    withBootPicture(button('btn_start', '进入营地', { size: 'large', w: 350, h: 112 }), 'button_amber'),
  ]),
  row(
    'n_agree',
    [
      node('btn_gou', { w: 214, h: 72 }, [
        image('img', 'img/start/start_tick_box', { x: -83 }),
        image('img_gou', 'img/start/start_dagou', { x: -81, y: 4 }),
        label('lbl', '我已阅读并同意', { style: 'light', size: 24, x: -52, align: 'left' }),
      ]),
      link('btn_userProtocol', '《用户协议》'),
      link('btn_privacyProtocol', '《隐私政策》'),
      link('btn_childrenPrivacy', '《儿童隐私》'),
    ],
    { y: -452, gap: 0, h: 72 },
  ),
]);

const ageRating = popup({ name: 'n_shiling', w: 640, h: 490, title: '适龄提示 16+', close: 'btn_closeShiLing' }, [
  label('lbl_points', '', { style: 'paragraph', align: 'left', wrap: true, w: 540, x: -270, y: 120 }),
]);
const ageRatingPanel: NodeSpec = {
  ...ageRating,
  active: false,
  zIndex: 5,
  children: [dimmer('n_dark', 130), ...ageRating.children!],
};

/** The start screen: first a progress bar, then the start button. */
export class layer_loading extends BaseView {
  static readonly prefab: NodeSpec = node('layer_loading', { group: 'ui' }, [
    progressPanel,
    failPanel,
    choicePanel,
    startPanel,
    node('nodeTopTip', { top: 24, w: 680, h: 60 }, [
      bootNode('btn_openShiLing', 'card', { x: 300, w: 84, h: 60, color: 0x4fae2c }, [
        label('lbl', '16+', { style: 'outlined', size: 28, y: 3 }),
      ]),
    ]),
    label('n_top1', HEALTH_NOTICE, { style: 'pale', bottom: 226, w: 690, h: 60 }),
    node('btn_beiAn', { active: settings.filingNumber !== '', bottom: 169, w: 500, h: 34 }, [
      label('lbl', settings.filingNumber, { style: 'pale' }),
    ]),
    label('nodeBottomTip2', settings.publication[0] ?? '', { style: 'pale', bottom: 145, w: 690, h: 30 }),
    label('nodeBottomTip', settings.publication.slice(1).join('  '), { style: 'pale', bottom: 65, w: 690, h: 60 }),
    ageRatingPanel,
  ]);

  private readonly n_progess = this.find('n_progess');
  private readonly n_fail = this.find('n_fail');
  private readonly lbl_fail = this.find('lbl_fail', Label);
  private readonly lbl_step = this.find('lbl_step', Label);
  private readonly n_start = this.find('n_start');
  private readonly btn_start = this.find('btn_start');
  private readonly img_gou = this.find('img_gou');
  private readonly n_shiling = this.find('n_shiling');
  private readonly loading = this.node.addComponent(com_loading);

  /** Whether the player has accepted the agreement. */
  private isGou = false;
  private isLeaving = false;
  private readonly failedSteps = new Set<FailedStep>();

  override onLoad(): void {
    const { gd } = this;
    if (!gd.isDebug) env.log = () => {};
    AD.instance.init(gd);
    this.bindBtn(this.btn_start, this.btn_start_cb);
    this.bindBtn(this.find('btn_gou'), this.btn_gou_cb);
    const documents = ['btn_userProtocol', 'btn_privacyProtocol', 'btn_childrenPrivacy'];
    documents.forEach((name, i) => this.bindBtn(this.find(name), this.openDocument, i));
    this.bindBtn(this.find('btn_beiAn'), () => app.openUrl(settings.filingUrl), undefined, { noScale: true });
    this.bindBtn(this.find('btn_openShiLing'), this.showAgeRating);
    this.bindBtn(this.find('btn_closeShiLing'), () => (this.n_shiling.active = false));
    this.bindBtn(this.find('btn_retry'), this.btn_retry_cb);
    this.startProgress(4, () => this.showStart());
    // Start loading now instead of after the first frame. On slow phones, the first frame takes as long as a request.
    void this.load();
  }

  private startProgress(steps: number, done: () => void): void {
    const bar = this.find('progress', ProgressBar);
    this.loading.initUI(this.find('lbl_progress', Label), bar, this.find('img_light'), done);
    this.loading.addTask(steps);
    this.loading.startLoad();
  }

  private async load(): Promise<void> {
    const { gd } = this;
    const { mgr_res } = gd;
    const files = this.step('清点物资', () =>
      Promise.all([
        promisify((done) => mgr_res.loadAsyncBundle(done)),
        promisify((done) => void mgr_res.loadConnectionScreens(done)),
        promisify((done) => mgr_res.loadRemoteBundle(done)),
      ]),
    );
    // Tables are loaded during the login and read after it.
    mgr_res.loadAllTable(() => {});
    const login = this.step('登录', () => this.loginServer()).then(
      () => new Promise<void>((done) => gd.vornGetConfigsList_req(done)),
    );
    await files;
    const resources = this.step('搭起营帐', () => promisify((done) => mgr_res.init(done)));
    await login;
    await this.chooseCopy();
    await this.step('翻开日记', () => promisify((done) => gd.init(done)));
    await resources;
  }

  /**
   * Runs one task of the progress bar until it succeeds. If an attempt fails or is slow, the player can retry. If a
   * slow attempt still succeeds, loading continues by itself.
   */
  private async step(task: string, run: () => Promise<unknown>): Promise<void> {
    for (let worked = false; !worked;) {
      this.lbl_step.text = `正在${task}……`;
      let why = `${task}失败，请检查网络`;
      const work = run().then(
        () => true,
        (error: unknown) => {
          env.error(task, error);
          if (error instanceof ServiceMessage) why = error.message;
          else if (requests.isPageOutdated) why = '游戏已更新，请刷新页面';
          return false;
        },
      );
      const first = await Promise.race([work, this.timeout()]);
      worked = first === true;
      if (!worked && this.valid) {
        worked = await this.offerRetry(first === null ? `${task}花的时间有点长` : why, work);
      }
      if (!this.valid) return;
    }
    this.loading.taskDone();
  }

  private timeout(): Promise<null> {
    return new Promise((resolve) => env.setTimeout(() => resolve(null), STEP_TIMEOUT));
  }

  /**
   * Offers to repeat a step that has failed or is slow. Resolves to true if the work succeeds after all, and to false
   * if the player wants to try again.
   */
  private offerRetry(why: string, work: Promise<boolean>): Promise<boolean> {
    return new Promise((resolve) => {
      const failedStep: FailedStep = {
        why,
        resolve: (worked) => {
          this.failedSteps.delete(failedStep);
          this.showFailedSteps();
          resolve(worked);
        },
      };
      this.failedSteps.add(failedStep);
      this.showFailedSteps();
      void work.then((worked) => worked && this.valid && failedStep.resolve(true));
    });
  }

  private showFailedSteps(): void {
    const last = [...this.failedSteps].at(-1);
    const isShown = last !== undefined && !this.gd.isGameBan;
    this.n_fail.active = isShown;
    this.n_progess.active = !isShown;
    this.lbl_fail.text = last?.why ?? '';
  }

  private btn_retry_cb(): void {
    if (requests.isPageOutdated) return app.restart();
    for (const step of [...this.failedSteps]) step.resolve(false);
  }

  /** The host logs the player in. The account service then identifies him and returns its copy of the save. */
  private loginServer(): Promise<void> {
    const { gd } = this;
    if (!gd.ad.hasServices) return Promise.resolve();
    return promisify((done) => {
      gd.loginFunc = (loggedIn, why) => {
        gd.loginFunc = null;
        done(loggedIn ? null : why ? new ServiceMessage(why) : new Error('login'));
      };
      AD.instance.channel.login();
    });
  }

  /**
   * Lets the player choose between the local and the remote save if the newer one lacks much of the other's progress.
   */
  private async chooseCopy(): Promise<void> {
    const { gd } = this;
    const copies = gd.conflictingCopies();
    if (!copies || !this.valid) return;
    const panel = this.find('n_copies');
    panel.active = true;
    this.n_progess.active = false;
    gd.chosenCopy = await new Promise((resolve) => {
      const offer = (which: 'own' | 'other', where: string): void => {
        const button = this.find(`btn_${which}`);
        button.findDeep('lbl')!.getComponent(Label)!.text = `${where} 第${Math.floor(copies[which].surviveDay)}天`;
        this.bindBtn(button, () => resolve(which));
      };
      offer('own', '本机');
      offer('other', '另一台');
    });
    panel.active = false;
    this.n_progess.active = true;
  }

  private showStart(): void {
    // Wait for the pictures of the start screen, because loading the camp would delay them.
    if (scenes.isGameCovered) {
      this.scheduleOnce(this.showStart);
      return;
    }
    performance.mark(READY_MARK);
    this.n_progess.active = false;
    this.n_start.active = true;
    this.setGou(!this.gd.netData.isNew);
    if (!canStoreSave(this.gd.cacheName)) this.gd.open('layer_normalTip', enums.warning.noStorage);
    this.scheduleOnce(() => audio.createSpeaker(), SOUND_AFTER);
    this.scheduleOnce(this.fillAgeRating, PRERENDER_AFTER);
    void this.loadCamp(assets.bundle('async')!);
    tween(this.find('n_pulse')).to(0.9, { scale: 1.045 }).to(0.9, { scale: 1 }).repeat().start();
  }

  /** Loads the camp while the player reads. Failed parts are loaded again when the player enters the camp. */
  private async loadCamp(bundle: Bundle): Promise<void> {
    await Promise.all(campParts(this.gd, bundle).map((load) => load().catch(() => {})));
    // The pictures load one by one, so that they don't delay anything that the player requests in the meantime.
    for (const name of NEXT_PICTURES) await loadPicture(bundle, name).catch(() => {});
    // Decoding the music keeps a phone busy for a moment, which would be noticeable in the camp.
    if (!this.isLeaving) await audio.load(bundle);
  }

  private setGou(isGou: boolean): void {
    this.isGou = isGou;
    this.img_gou.opacity = isGou ? 255 : 0;
  }

  private btn_gou_cb(): void {
    this.setGou(!this.isGou);
  }

  private btn_start_cb(): void {
    if (!this.isGou) {
      this.showTip('请勾选同意下方的服务协议，即可进入游戏');
      return;
    }
    if (this.isLeaving) return;
    this.isLeaving = true;
    // Only the background picture stays visible.
    for (const name of FADING_NODES) tween(this.find(name)).to(FADE_TIME, { opacity: 0 }).start();
    this.scheduleOnce(this.leave, FADE_TIME);
  }

  private leave(): void {
    const parts = campParts(this.gd, assets.bundle('async')!);
    for (const name of FADING_NODES) this.find(name).opacity = 0;
    this.n_start.active = false;
    this.n_progess.active = true;
    this.startProgress(parts.length, () => scenes.load('game'));
    for (const load of parts) void this.step('推开营门', load);
  }

  /** Renders the age rating in advance. The first text in the device's own font keeps a phone busy for a long time. */
  private fillAgeRating(): void {
    this.find('lbl_points', Label).text = settings.ageRating.map((point, i) => `${i + 1}. ${point}`).join('\n');
    prerenderTexts(this.n_shiling, 1);
  }

  private showAgeRating(): void {
    this.fillAgeRating();
    this.n_shiling.active = true;
  }

  private openDocument(_event: unknown, number: number): void {
    this.gd.open('layer_agreement', number, enums.documentPlace.atStart);
  }
}
