export interface ActionSheet {
  title: string;
  lines: readonly string[];
  /** Labels of the buttons, in addition to "取消". If there are none, the only button is "知道了". */
  choices: readonly string[];
  isDanger?: boolean;
}

/* The sheet is as wide as the game. --u is the length of one design unit. */
const STYLE = `
.host-sheet{position:fixed;inset:0;z-index:9;display:flex;flex-direction:column;justify-content:flex-end;align-items:center;
  background:rgba(12,17,24,.62);font:400 calc(var(--u)*28)/1.5 "ZCOOL KuaiLe","PingFang SC","Noto Sans SC",sans-serif;
  --u:calc(min(100vw,56.25vh)/720);animation:host-dim .18s;touch-action:manipulation}
.host-sheet>div{box-sizing:border-box;width:calc(var(--u)*720);padding:calc(var(--u)*44) calc(var(--u)*40) calc(var(--u)*40 + env(safe-area-inset-bottom));
  border-radius:calc(var(--u)*44) calc(var(--u)*44) 0 0;background:#fbf1dc;border-top:calc(var(--u)*8) solid #3d4f5c;
  color:#5f4a39;text-align:center;animation:host-rise .24s cubic-bezier(.2,.9,.3,1.1)}
.host-sheet h2{margin:0 0 calc(var(--u)*12);font-size:calc(var(--u)*46);font-weight:400;color:#3f2d20}
.host-sheet p{margin:calc(var(--u)*6) 0}
.host-sheet button{display:block;width:100%;margin-top:calc(var(--u)*20);padding:calc(var(--u)*22);border:0;border-radius:calc(var(--u)*30);
  font:inherit;font-size:calc(var(--u)*34);color:#fff;cursor:pointer;background:linear-gradient(#ffd25e,#f59a23);
  box-shadow:inset 0 calc(var(--u)*-8) #c9740f;text-shadow:0 2px 0 #9a520b}
.host-sheet button:active{transform:scale(.97)}
.host-sheet button.danger{background:linear-gradient(#ff8d74,#e2492f);box-shadow:inset 0 calc(var(--u)*-8) #b0301b;text-shadow:0 2px 0 #922615}
.host-sheet button.no{background:linear-gradient(#c9d2da,#98a5b2);box-shadow:inset 0 calc(var(--u)*-8) #74818e;text-shadow:0 2px 0 #5c6674}
@keyframes host-dim{from{opacity:0}}
@keyframes host-rise{from{transform:translateY(60%)}}`;

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, text = '', kind = ''): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag);
  made.textContent = text;
  made.className = kind;
  return made;
}

/**
 * Shows a dialog above the game. Returns the index of the chosen button, or null if the player cancelled. If there is
 * no DOM, as in Node.js, returns the first choice.
 */
function ask({ title, lines, choices, isDanger }: ActionSheet): Promise<number | null> {
  if (!globalThis.document) return Promise.resolve(choices.length ? 0 : null);
  return new Promise((answer) => {
    const cover = element('div', '', 'host-sheet');
    const card = element('div');
    const choose = (choice: number | null): void => {
      cover.remove();
      answer(choice);
    };
    const button = (text: string, choice: number | null, kind: string): HTMLElement => {
      const made = element('button', text, kind);
      made.onclick = () => choose(choice);
      return made;
    };
    card.append(
      element('h2', title),
      ...lines.map((line) => element('p', line)),
      ...choices.map((choice, i) => button(choice, i, isDanger ? 'danger' : '')),
      button(choices.length ? '取消' : '知道了', null, 'no'),
    );
    // The tap that opened the dialog also causes a click, which must be ignored. A click without a preceding touch is
    // only accepted from the keyboard.
    let isTouched = false;
    cover.addEventListener('pointerdown', () => (isTouched = true));
    cover.addEventListener('click', (event) => isTouched || !event.detail || event.stopImmediatePropagation(), true);
    cover.addEventListener('click', (event) => event.target === cover && choose(null));
    cover.append(element('style', STYLE), card);
    document.body.append(cover);
  });
}

/** An object, so that tests can replace `ask`. */
export const sheets = { ask };
