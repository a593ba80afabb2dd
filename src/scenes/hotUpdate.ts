/*
 * Decides at launch whether the player goes straight to the `loading` scene or first has to deal
 * with an update. `onLoad` either enters the game at once or starts a check, and from then on the
 * callbacks given to `HotUpdate` drive the screen. They enter the game, move the progress bar or
 * open the prompt. One main button serves every prompt: `showPrompt` stores what it means in
 * `updateType`, and `onPlayUpdate` acts on that value at the next tap.
 */
import { androidSDK } from '../ad/androidSDK';
import { settings } from '../configs';
import { app, assets, Component, component, env, Label, ProgressBar, scenes, type Node, type Prefab } from '../engine';
import { NO_SPACE, HotUpdate } from '../hotupdate/HotUpdate';
import { UIMgr } from '../libs/UIMgr';
import { COLOR, label, node } from '../ui';
import { bootNode, bootBar, bootButton } from '../views/start/bootPieces';
import { startBackdrop } from '../views/start/startBackdrop';

/** What the main button of the update prompt does. */
const UPDATE = 0;
const RESTART = 2;
const RETRY = 3;
/**
 * Initial state before any prompt. It has no caption in `BUTTON` and no branch in `onPlayUpdate`.
 */
const NONE = 4;
const BUTTON: Record<number, string> = { [UPDATE]: '更新', [RESTART]: '重启', [RETRY]: '重试' };

/**
 * The first scene. It checks for updates of art and tables if these are updated separately from the page (see
 * `settings.manifestUrl`). The hub doesn't exist yet.
 */
class HotUpdateScene extends Component {
  private readonly versionLabel = this.find('versionLabel', Label);
  private readonly tipsLabel = this.find('tipsLabel', Label);
  private readonly updateProgress = this.find('updateProgress', ProgressBar);
  /** The update prompt with its two buttons. `tipsLabel` shows the explanation. */
  private readonly checkUpdate = this.find('checkUpdate');
  private readonly btn_next = this.find('btn_next');
  private updateType = NONE;
  /**
   * True from the tap on 更新 until the next check. It only selects the wording of the failure
   * message.
   */
  private isUpdating = false;

  private readonly hotUpdate = new HotUpdate(settings.manifestUrl, {
    onVersionInfo: (local, server) => {
      this.versionLabel.text = `本地版本号:${local}, 服务器版本号:${server}`;
    },
    // Megabytes are decimal here: 2,540,000 bytes are shown as 2.5MB.
    onNeedToUpdate: (files, bytes) =>
      this.showPrompt(UPDATE, `有新版本，共${files}个文件，${(bytes / 1e6).toFixed(1)}MB`),
    onNoNeedToUpdate: () => this.enterGame(),
    onUpdateProgress: (progress) => {
      this.updateProgress.node.active = true;
      // Rounds to whole percents, so 0.4567 becomes 0.46.
      this.updateProgress.progress = Math.round(progress * 100) / 100;
    },
    onUpdateFailed: (why) =>
      this.showPrompt(
        RETRY,
        why === NO_SPACE ? `${NO_SPACE}，更新没有保存` : `${this.isUpdating ? '更新' : '检查更新'}失败，请检查网络`,
      ),
    onUpdateSucceed: () => this.showPrompt(RESTART, '更新完成，重启后生效'),
  });

  override onLoad(): void {
    const buttons = new UIMgr();
    const bind = (button: Node, tapped: () => void): void => buttons.registerButton(button, tapped, this);
    // `onPlayUpdate` is passed unbound, which is why `bind` hands over `this` as well.
    bind(this.btn_next, this.onPlayUpdate);
    bind(this.find('btn_exit'), () => androidSDK.getInstance().quitGame());
    if (settings.hasServices && settings.manifestUrl) this.check();
    else this.enterGame();
  }

  private check(): void {
    // A retry after a failed download also comes through here, so it starts again with the version
    // check, and a failure of that check must be reported as 检查更新.
    this.isUpdating = false;
    this.tipsLabel.text = '正在获取版本...';
    void this.hotUpdate.checkUpdate();
  }

  private showPrompt(type: number, text: string): void {
    this.updateType = type;
    this.tipsLabel.text = text;
    // Relies on the button's first child carrying the Label.
    this.btn_next.children[0].getComponent(Label)!.text = BUTTON[type];
    this.checkUpdate.active = true;
  }

  private onPlayUpdate(): void {
    // Hidden before the action starts, so a callback can open the prompt again with a new meaning.
    this.checkUpdate.active = false;
    if (this.updateType === UPDATE) {
      this.isUpdating = true;
      this.tipsLabel.text = '正在更新……';
      void this.hotUpdate.hotUpdate();
    } else if (this.updateType === RETRY) this.check();
    else if (this.updateType === RESTART) app.restart();
  }

  private enterGame(): void {
    env.log('进入游戏成功');
    this.updateProgress.node.active = false;
    // The next scene needs pictures from this bundle.
    assets.loadBundle('async', () => {});
    // Runs without waiting for the bundle, whose callback is empty.
    scenes.load('loading');
  }
}

export const hotUpdate: Prefab = {
  name: 'hotUpdate',
  spec: {
    name: 'Canvas',
    children: [
      startBackdrop,
      node(
        'n_update',
        { group: 'ui' },
        [
          label('versionLabel', '', { style: 'pale', bottom: 60 }),
          bootBar('updateProgress', { active: false, bottom: 300 }),
          bootNode('checkUpdate', 'card', { active: false, bottom: 190, w: 620, h: 280, color: COLOR.slate }, [
            label('lbl_title', '更新信息提示', { style: 'light', size: 34, y: 94 }),
            bootButton('btn_next', '', { w: 220, x: 130, y: -74 }),
            bootButton('btn_exit', '退出', { w: 220, x: -130, y: -74 }),
          ]),
          label('tipsLabel', '', { style: 'outlined', bottom: 348, w: 560, h: 40 }),
        ],
        [component(HotUpdateScene)],
      ),
    ],
  },
};
