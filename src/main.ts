import { LEFT } from './ad/host/pageHost';
import { settings } from './configs';
import { assets, director, env, scenes, type Prefab } from './engine';
import { openWindow } from './engine/render/window';
import { updatedSource } from './hotupdate/store';
import { hotUpdate } from './scenes/hotUpdate';
import { loadStart } from './views/loading/startView';
import './views/registry';

/* The page shows its cover from the first byte on; see index.html. */
const cover = document.getElementById('cover')!;
const say = (text: string): void => void (cover.querySelector('p')!.textContent = text);
const tap = (): Promise<unknown> => new Promise((go) => cover.addEventListener('pointerup', go, { once: true }));

scenes.register('hotUpdate', async () => hotUpdate);
scenes.register('loading', async () => (await import('./scenes/loading')).loading);
scenes.register('game', async (): Promise<Prefab> => (await import('./scenes/game')).game);

if (location.hash === LEFT) {
  history.replaceState(null, '', location.pathname + location.search);
  say('营火还在烧 · 点一下屏幕回来');
  await tap();
}
say('正在点燃营火…');
openWindow();
if (settings.manifestUrl) assets.source = updatedSource(assets.source);
for (;;) {
  try {
    await loadStart();
    break;
  } catch (error) {
    env.error('start', error);
    say('网络不稳定 · 点一下屏幕重试');
    await tap();
    say('正在点燃营火…');
  }
}
director.on('draw', () => {
  if (!cover.isConnected || !director.scene) return;
  cover.style.opacity = '0';
  setTimeout(() => cover.remove(), 300);
});
scenes.load('hotUpdate');
