/*
 * Runs the settings pop-up, whose pages all exist from the start in one node tree; `openView`
 * activates one and hides the others. `onLoad` binds the buttons, which act through `gd.ad` for
 * sound and through its channel for accounts and quitting. A reset goes through fixed steps: the
 * typed digits must match, the server time must be known, and only then is the account reset and
 * the game quit. The page for testers is bound and reachable only if `gd.isZB` is true.
 */
import { redeemCode } from '../../center/actions/claims';
import { resetAccount } from '../../center/actions/profile';
import { jumpToDay, renewTurntableGift, loadSaveOf } from '../../center/actions/testers';
import { randomAreaNum } from '../../libs/tool/values';
import { enums, settings } from '../../configs';
import { app, EditBox, env, Label } from '../../engine';
import { button, card, closeButton, COLOR, textInput, image, label, node, popup, section, checkbox } from '../../ui';
import { BaseView } from '../host/baseView';

/**
 * Milliseconds until the game quits after the service has confirmed a reset. `EXIT_TIMEOUT` applies if the service
 * doesn't answer.
 */
const EXIT_DELAY = 500;
const EXIT_TIMEOUT = 8000;
/**
 * Replaces the built-in text when customer service can't be opened through WeChat. If it is empty,
 * `btn_kefu_cb` shows the built-in text.
 */
const SERVICE = settings.customerService;

/** Buttons of the main view, two per row. Irreversible actions are red. */
const ACTIONS = [
  ['btn_giftCode', '兑换码', 'blue'],
  ['btn_kefu', '客服', 'blue'],
  ['btn_changeLogin', '切换账号', 'cream'],
  ['btn_exitGame', '退出游戏', 'cream'],
  ['btn_resetPlayer', '账号重置', 'red'],
  ['btn_cancelAccount', '账号注销', 'red'],
] as const;

/** Buttons that open the documents, in the order of the documents' numbers. */
const DOCUMENTS = [
  ['btn_userProtocol', '用户协议'],
  ['btn_privacyProtocol', '隐私政策'],
  ['btn_userChild', '儿童隐私保护政策'],
  ['btn_user', '个人信息收集使用清单'],
  ['btn_disanfang', '个人信息第三方共享清单'],
  ['btn_credits', '素材与许可'],
] as const;
/**
 * Index of `btn_disanfang` in `DOCUMENTS`, so it has to change if the entries are reordered.
 */
const SHARED_DATA_DOCUMENT = 4;

/**
 * Both button groups are laid out from their index: odd entries go to the right column, and `i >>
 * 1` is the row. `btn_exitGame` has index 3, so it stands at x 154 and y 206 - 100 = 106.
 */
const main = node('view_setting', {}, [
  card('n_sound', { w: 592, h: 92, y: 312 }, [
    image('img', 'sound', { x: -250, w: 44, h: 44, color: COLOR.slate }),
    label('lbl', '音效', { style: 'heading', x: -212, align: 'left' }),
    checkbox('btn_audio', '', { x: 240 }),
  ]),
  ...ACTIONS.map(([name, text, tone], i) =>
    button(name, text, { tone, w: 284, h: 86, x: i % 2 ? 154 : -154, y: 206 - (i >> 1) * 100 }),
  ),
  section('documents', '协议与隐私', { y: -76 }),
  ...DOCUMENTS.map(([name, text], i) =>
    card(name, { w: 284, h: 80, x: i % 2 ? 154 : -154, y: -146 - (i >> 1) * 88 }, [
      label('lbl', text, { size: 24, y: 2, color: COLOR.strong }),
    ]),
  ),
  label('lab_uuid', '', { style: 'note', size: 24, font: 'text', y: -392 }),
]);

/** A page that replaces the main view and has its own back button. */
const page = (name: string, close: string, children: readonly ReturnType<typeof node>[]): ReturnType<typeof node> =>
  node(name, { active: false }, [
    card('n_page', { w: 592, h: 560, y: 66 }),
    ...children,
    button(close, '返回', { tone: 'blue', y: -330 }),
  ]);

/**
 * The view finds `lab_num` and `editBox` by name in the whole tree, so the other pages use
 * different names for their inputs.
 */
const reset = page('view_resetPlayer', 'btn_resetClose', [
  label('lbl_warning', '重置后全部进度都会清空，无法找回。', { y: 290, color: COLOR.bad }),
  label('lbl', '账号重置,请输入验证码：', { y: 214 }),
  label('lab_num', '', { style: 'huge', size: 68, y: 128 }),
  textInput('editBox', '请输入验证码', { y: 22, w: 360, max: 8, distinctGlyphs: true }),
  button('btn_yes', '确定', { tone: 'red', y: -110 }),
]);

const gift = page('view_giftCode', 'btn_codeClose', [
  image('img', 'gift', { y: 212, w: 150, h: 150 }),
  textInput('editBox_code', '请输入兑换码！', { y: 56, w: 500, max: 40, distinctGlyphs: true }),
  button('btn_codeSend', '兑换', { y: -90 }),
]);

/** A page for testers. It is available only if `gd.isZB` is true. */
const debug = page('view_debug', 'btn_debugClose', [
  label('lbl', '账号更新,请输入UID', { y: 250 }),
  textInput('debug_editBox', 'UID', { y: 180, w: 360, distinctGlyphs: true }),
  button('btn_debugOk', '账号更新', { y: 90, size: 'small' }),
  textInput('debugChangeDay_editBox', '天数', { y: -10, w: 360 }),
  button('n_debugChangeDay', '跳天', { y: -100, size: 'small' }),
]);

/**
 * `openView` switches only the pages listed here. A new page has to be added, or it would stay
 * hidden or remain on top of another one.
 */
const VIEWS = ['view_setting', 'view_resetPlayer', 'view_giftCode', 'view_debug'] as const;

export class layer_setting extends BaseView {
  /**
   * `close` is null because the pop-up brings its own close button, `btn_setClose`, which `onLoad`
   * binds.
   */
  static readonly prefab = popup({ name: 'layer_setting', h: 960, title: '设置', close: null }, [
    main,
    reset,
    gift,
    debug,
    button('btn_debug', '测试', { active: false, size: 'small', w: 90, x: -250, y: 427 }),
    closeButton({ x: 300, y: 454 }, 'btn_setClose'),
  ]);

  /**
   * The tick is taken as the first child of the checkbox, so this depends on the order in which
   * `checkbox` builds its children.
   */
  private readonly tick = this.find('btn_audio').children[0];
  private readonly lab_num = this.find('lab_num', Label);
  private readonly editBox = this.find('editBox', EditBox);
  private readonly editBox_code = this.find('editBox_code', EditBox);
  /** Code that the player types to confirm a reset. */
  private code = '';
  /**
   * Shared by `btn_yes_cb` and `btn_codeSend_cb`: while either waits for its answer, neither sends
   * a request. For a reset, this covers the wait for the server time.
   */
  private isAsking = false;

  override onLoad(): void {
    const { channel } = this.gd.ad;
    const bind = (name: string, tapped: (this: this) => void): void => this.bindBtn(this.find(name), tapped);
    bind('btn_setClose', this.closeSelf);
    bind('btn_audio', this.btn_audio_cb);
    // The whole row switches the sound, so the player doesn't have to hit the small checkbox.
    bind('n_sound', this.btn_audio_cb);
    bind('btn_kefu', this.btn_kefu_cb);
    bind('btn_giftCode', () => this.openView('view_giftCode'));
    bind('btn_resetPlayer', this.showResetPlayer);
    bind('btn_yes', this.btn_yes_cb);
    bind('btn_codeSend', this.btn_codeSend_cb);
    bind('btn_resetClose', () => this.openView('view_setting'));
    bind('btn_codeClose', () => this.openView('view_setting'));
    bind('btn_exitGame', () => this.gd.open('layer_quitGame'));
    bind('btn_changeLogin', () => channel.changeLogin());
    this.bindBtn(this.find('btn_cancelAccount'), () => channel.cancelAccount(), undefined, { silent: true });
    // The index is passed on to `openDocument` as its second argument, after the event.
    DOCUMENTS.forEach(([name], i) => this.bindBtn(this.find(name), this.openDocument, i));
    if (this.gd.isZB) this.bindDebug();
  }

  override start(): void {
    this.find('lab_uuid', Label).text = `uid: ${this.gd.ad.channel.userId}`;
    this.showTick();
  }

  /**
   * The game club is shown by `openView` outside this view's own nodes, so it has to be hidden
   * explicitly when the view goes away.
   */
  override onDestroy(): void {
    this.gd.ad.wechat?.hideGameClub();
    super.onDestroy();
  }

  private openView(view: (typeof VIEWS)[number]): void {
    for (const name of VIEWS) this.find(name).active = name === view;
    const { wechat } = this.gd.ad;
    if (view === 'view_setting') wechat?.showGameClub();
    else wechat?.hideGameClub();
  }

  private btn_kefu_cb(): void {
    const { wechat } = this.gd.ad;
    if (wechat?.isEnvirOk()) wechat.openCustomerService();
    else this.showTip(SERVICE || '本机试玩版没有客服');
  }

  /**
   * Reads the stored switch instead of keeping a copy, so it has to run after each change of the
   * switch.
   */
  private showTick(): void {
    this.tick.opacity = this.gd.ad.isOpenAudio() ? 255 : 0;
  }

  private btn_audio_cb(): void {
    this.gd.ad.changeAudioSwitch();
    this.showTick();
  }

  private openDocument(_event: unknown, number: number): void {
    if (this.gd.mgr_game.isPause) return;
    this.gd.open('layer_agreement', number);
    // The list of SDKs opens in addition to the document, and only if the settings contain a link.
    if (number === SHARED_DATA_DOCUMENT && settings.sdkListUrl) app.openUrl(settings.sdkListUrl);
  }

  // Reset

  private showResetPlayer(): void {
    // The digits are joined as text, so leading zeros survive: 0, 4, 2 and 7 give "0427".
    // `btn_yes_cb` therefore compares strings, not numbers. Each visit to the page draws new
    // digits.
    this.code = Array.from({ length: 4 }, () => randomAreaNum(0, 9)).join('');
    this.lab_num.text = this.code;
    this.openView('view_resetPlayer');
  }

  private btn_yes_cb(): void {
    const { gd } = this;
    if (this.isAsking) return;
    if (this.editBox.text !== this.code) return this.showTip('验证码错误,请重新输入');
    this.isAsking = true;
    // Without the server time nothing is reset, and the player gets a network error instead.
    const answered = (isTimeKnown: boolean): void => {
      this.isAsking = false;
      if (isTimeKnown) {
        const leave = (): void => gd.ad.channel.quitGame();
        // The fallback timer starts before the request, so `exitTimer` exists however early the
        // answer comes. The answer replaces it with the short delay: a confirmation after 300 ms
        // quits at about 800 ms, and silence quits at 8000 ms.
        const exitTimer = env.setTimeout(leave, EXIT_TIMEOUT);
        resetAccount(gd, () => {
          env.clearTimer(exitTimer);
          env.setTimeout(leave, EXIT_DELAY);
        });
        return;
      }
      gd.open('layer_moreLoadTip', enums.banTip.networkError);
    };
    gd.VKServerTime(gd.withWaitTip(answered));
  }

  // Gift codes

  private btn_codeSend_cb(): void {
    const { gd } = this;
    const code = this.editBox_code.text;
    // Trimming serves only this check. `redeemCode` receives the text as it was typed.
    if (!code.trim()) return this.showTip('输入为空！');
    if (this.isAsking) return;
    this.isAsking = true;
    // `why` is the text to show, and null shows nothing here.
    const answered = (why: string | null): void => {
      this.isAsking = false;
      if (why) gd.showTip(why);
    };
    redeemCode(gd, code, gd.withWaitTip(answered));
  }

  // For testers

  private bindDebug(): void {
    const { gd } = this;
    // Runs whenever a tester opens the settings, not on a tap.
    renewTurntableGift(gd);
    const btn_debug = this.find('btn_debug');
    // The prefab creates this button inactive, so other players never see the way to the page.
    btn_debug.active = true;
    this.bindBtn(btn_debug, () => this.openView('view_debug'));
    this.addCloseBtn(this.find('btn_debugClose'));
    this.bindBtn(this.find('btn_debugOk'), () =>
      loadSaveOf(gd, this.find('debug_editBox', EditBox).text, (taken) =>
        gd.showTip(taken ? '账号更新完成' : '账号更新失败'),
      ),
    );
    this.bindBtn(this.find('n_debugChangeDay'), this.btn_debugChangeDay_cb);
  }

  private btn_debugChangeDay_cb(): void {
    const { gd } = this;
    const text = this.find('debugChangeDay_editBox', EditBox).text.trim();
    if (!text) return this.showTip('输入为空！');
    if (Number.isNaN(Number(text))) return this.showTip('请输入数字');
    jumpToDay(gd, Number(text));
    // The current day is the saved day rounded down, so 12.6 gives 12. It is set before the event
    // is emitted, so that listeners already read the new day.
    gd.mgr_game.curDay = Math.floor(gd.netData.surviveDay);
    this.emit('onUpdateDayTime');
    this.closeSelf();
  }
}
