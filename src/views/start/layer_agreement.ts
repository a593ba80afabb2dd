/*
 * Shows one document, chosen by number, in one of two layouts that are both part of the same view.
 * Callers use `show`, which switches the layout, sets the title, loads the text and passes it to
 * `showFormattedText`. Loading takes time, so `shown` keeps the number requested last, and a text
 * that arrives late is dropped.
 */
import { enums, type EnumValue } from '../../configs';
import { component, env, Label, ScrollView } from '../../engine';
import { card, HEADER, list, node, OpeningAnimation, popup, screen, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { showFormattedText } from './formattedText';

/**
 * Titles of the documents, by number. The texts are in separate files, which the operator must replace, except for the
 * last one (the credits).
 */
const TITLES = [
  '用户协议',
  '隐私政策',
  '儿童隐私保护指引',
  '个人信息收集使用清单',
  '个人信息第三方共享清单',
  '素材与许可',
];
/**
 * Maps each path to a function that loads the file, so a text is fetched only when someone opens
 * it.
 */
const files = import.meta.glob<string>('./documents/*.txt', { query: '?raw', import: 'default' });
/**
 * The hyphen keeps number 1 from matching a file that starts with "10-". Every number in `TITLES`
 * needs a file, because the result of `find` is used unchecked.
 */
const textOf = (number: number): Promise<string> =>
  Object.entries(files).find(([path]) => path.startsWith(`./documents/${number}-`))![1]();

/** During play, documents open in a pop-up. Before the game starts, they fill the screen. */
const IN_GAME = { layout: 'n_inGame', title: 'lbl_title', content: 'n_userYinList', list: 'n_scr', w: 572 };
/**
 * These names differ from those in `IN_GAME` because both layouts are in one tree and are looked
 * up by name.
 */
const AT_START = { layout: 'n_start', title: 'lbl_title1', content: 'n_userYinList2', list: 'n_scr1', w: 612 };

export class layer_agreement extends BaseView {
  static readonly prefab = node(
    'layer_agreement',
    {},
    [
      popup({ name: IN_GAME.layout, w: 696, h: 1040, title: '隐私协议' }, [
        well('n_well', { w: 648, h: 872, y: -38 }),
        list(IN_GAME.list, { w: 648, h: 852, y: -38, content: IN_GAME.content, gap: 10, pad: 18 }),
      ]),
      screen({ name: AT_START.layout, title: '隐私协议', titleName: AT_START.title, back: 'btn_close1' }, [
        card('n_paper', { left: 16, right: 16, top: HEADER + 12, bottom: 16, w: 688, h: 1100 }),
        list(AT_START.list, { w: 688, top: HEADER + 24, bottom: 28, content: AT_START.content, gap: 12, pad: 24 }),
      ]),
    ],
    [component(OpeningAnimation, { isPanel: true, fixed: [IN_GAME.layout, AT_START.layout] })],
  );

  /**
   * `show` uses `place` as an index here, so the order must match `enums.documentPlace`.
   */
  private readonly layouts = [IN_GAME, AT_START].map((names) => ({
    node: this.find(names.layout),
    title: this.find(names.title, Label),
    content: this.find(names.content),
    list: this.find(names.list, ScrollView),
    w: names.w,
  }));
  private shown = -1;

  override onLoad(): void {
    for (const name of ['btn_close', 'btn_close1']) {
      this.bindBtn(this.find(name), this.closeSelf, undefined, { silent: true });
    }
  }

  /**
   * An unknown place changes nothing. An unknown number still switches the layout but keeps its
   * title and text.
   */
  show(number = 0, place: EnumValue<'documentPlace'> = enums.documentPlace.inGame): void {
    const layout = this.layouts[place];
    if (!layout) return;
    for (const one of this.layouts) one.node.active = one === layout;
    if (!TITLES[number]) return;
    this.shown = number;
    layout.title.text = TITLES[number];
    textOf(number).then(
      (text) => {
        // The player may have closed the view or opened another document while this one was
        // loading.
        if (!this.valid || this.shown !== number) return;
        showFormattedText(layout.content, text, layout.w);
        layout.list.scrollToTop();
      },
      (error) => {
        env.error(TITLES[number], error);
        if (this.valid) showFormattedText(layout.content, '这份文件没有加载出来，请检查网络后重新打开。', layout.w);
      },
    );
  }
}
