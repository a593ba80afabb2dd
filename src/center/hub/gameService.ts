import { settings } from '../../configs';
import { request, type Reply } from '../../libs/network/http';
import { publisherSdk, requestBySdk } from '../../libs/network/publisherSdk';
import { parseSave } from '../record/store';
import { answerOf, succeeded, type MaybeAnswer } from './account';
import { hubMixin } from './mixin';

/** The game service. It hosts the newcomers' ladder, the score ladder and the spring trial. */
export const gameService = hubMixin({
  /** Calls the game service. `done` always runs once, asynchronously. */
  askGameService<Data>(route: `/${string}`, body: unknown, done: (response: MaybeAnswer<Data>) => void): void {
    const answered = (reply: Reply | null): void => done(answerOf<Data>(reply));
    const sdk = publisherSdk();
    if (sdk) requestBySdk(sdk, route, body, answered);
    else request('POST', (settings.gameUrl || '.') + route, this.identity(), body, answered);
  },

  /** For testers: loads another player's save. The service checks whether the tester is allowed to do so. */
  VKGetUserInfo(userId: string, done: (loaded: boolean) => void): void {
    this.askGameService<{ data: string }>('/qorv/game/reqGetUser', { userId }, (response) => {
      const save = succeeded(response) && response.data ? parseSave(response.data.data) : null;
      if (!save) return done(false);
      this.resetServerNetData(save.netData);
      if (this.netData.isNew) this.initNewPlayer();
      this.prepareToday();
      this.updateOffersForToday();
      this.resetDiscountGiftTime();
      done(true);
    });
  },
});
