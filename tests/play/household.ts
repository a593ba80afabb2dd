import { createServices } from '../../services';
import { Db } from '../../services/database';
import { randomGenerator } from '../../content/world/random';
import { enums } from '../../src/configs';
import { LaunchedGame } from '../start/launch';

const ACCOUNTS = 'hostAccounts';
/**
 * Gem packs, vouchers, the seven-day card, and products that can be owned only once, which give gems when bought again.
 */
const PRODUCT_IDS = ['1', '2', '183', '185', '14', '129', '195', '31'] as const;
const STEPS = 14;
const MINUTE = 60_000;

interface Holdings {
  gems: number;
  vouchers: number;
  isPassBought: boolean;
  hasRobot: boolean;
  isFundBought: boolean;
}

interface Order {
  product_id: string;
  status: number;
  pay_status: number;
}

/**
 * One account on two phones with a bad connection. The player pays, plays, hides the game, closes it at any moment and
 * continues on either phone. In the end, everything that he has paid for must have arrived exactly once.
 */
export class Household {
  private readonly database = new Db();
  private paid: Order[] = [];
  private readonly phones = [new Map<string, string>(), new Map<string, string>()];
  private readonly random;
  private readonly services;
  private readonly log: string[] = [];
  private now = Date.parse('2026-03-02T12:00+08:00');
  private game!: LaunchedGame;
  private launches = 0;
  /** The fraction of requests and answers that get lost. */
  private loss = 0;

  constructor(private readonly seed: number) {
    this.random = randomGenerator(seed * 6007);
    this.services = createServices({ database: this.database, now: () => this.game?.now ?? this.now });
  }

  /** Plays a random story, and returns the number of paid orders. */
  async play(): Promise<number> {
    try {
      await this.launch(0);
      this.game.gd.doneAllGuide();
      await this.game.wait(31);
      const before = this.holdings().gems;
      this.phones[1].set(ACCOUNTS, this.phones[0].get(ACCOUNTS)!);
      for (let i = 0; i < STEPS; i++) await this.step();
      this.loss = 0;
      // Let the current phone receive all purchases, and then check both phones.
      await this.game.wait(70);
      for (const phone of [0, 1, 0]) {
        await this.close(phone);
        await this.game.wait(35);
        await this.checkHoldings(before);
      }
      return this.paid.length;
    } catch (error) {
      throw new Error([`household ${this.seed}: ${String(error)}`, ...this.log].join('\n  '), { cause: error });
    }
  }

  private pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.random() * list.length)];
  }

  private async launch(phone: number): Promise<void> {
    this.log.push(`opens the game on phone ${phone}`);
    const { loss, seed } = this;
    this.loss = 0;
    // Pending requests must not reach the next game.
    if (this.launches) await this.game.waitForAnswers();
    const launch = ++this.launches;
    const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
      const isMine = (): boolean => launch === this.launches;
      if (!isMine() || this.random() < this.loss) throw new Error('not reached');
      const answer = await this.services.handle(url, init);
      if (!isMine() || this.random() < this.loss) throw new Error('the answer got lost');
      return answer;
    };
    const storage = this.phones[phone];
    this.game = new LaunchedGame({ now: this.now, storage, fetch, seed: seed * 1000 + launch });
    await this.game.enter();
    this.loss = loss;
  }

  private async close(next: number): Promise<void> {
    this.now = this.game.now + this.pick([1000, MINUTE, 60 * MINUTE]);
    await this.launch(next);
  }

  private async step(): Promise<void> {
    const { game } = this;
    this.loss = this.pick([0, 0.2, 0.5, 0.8]);
    const what = this.random();
    if (what < 0.45) {
      const product = this.pick(PRODUCT_IDS);
      this.log.push(`pays for ${product} (fraction of lost calls: ${this.loss})`);
      game.gd.ad.channel.startPayItem(product, false);
      await game.wait(this.pick([0, 0.1, 1, 5, 20]));
    } else if (what < 0.6) {
      this.log.push('plays');
      game.gd.addTopValue(5, enums.topValueType.food);
      await game.wait(this.pick([1, 10, 70]));
    } else if (what < 0.7) {
      this.log.push('hides the page');
      game.hide();
      game.now += this.pick([1, 30]) * MINUTE;
      game.show();
      await game.wait(1);
    } else {
      if (this.random() < 0.5) game.hide();
      await this.close(this.pick([0, 1]));
    }
  }

  private holdings(): Holdings {
    const { gd } = this.game;
    const { gem, djq, cardPassCheckInfo, isGrowthFundBuy } = gd.netData;
    return {
      gems: gem,
      vouchers: djq,
      isPassBought: cardPassCheckInfo.isBuySpecial,
      hasRobot: gd.gameTool.isHavePetInMyself(1),
      isFundBought: isGrowthFundBuy.normalGrowthFund,
    };
  }

  /** Returns what the player must own after all paid orders. */
  private expectedHoldings(): Holdings {
    const { productIdToReward: catalogue } = this.game.gd;
    const times = (product: string): number => this.paid.filter((order) => order.product_id === product).length;
    /**
     * Returns the gems for all orders of a gem pack. The first order gives double the amount, and later ones add a
     * bonus.
     */
    const pack = (product: string): number => {
      const { rewardNum, itemList } = catalogue[product];
      const extra = itemList.find(({ itemId }) => itemId === 'extradiamond')?.itemNum ?? 0;
      return times(product) && times(product) * (rewardNum + extra) + rewardNum - extra;
    };
    const worthOfSecond = (product: string): number =>
      Math.max(times(product) - 1, 0) * (catalogue[product].price / 10);
    return {
      gems:
        pack('1') + pack('2') + 480 * times('14') + ['129', '195', '31'].reduce((n, one) => n + worthOfSecond(one), 0),
      vouchers: ['183', '185'].reduce((n, one) => n + times(one) * catalogue[one].rewardNum, 0),
      isPassBought: times('129') > 0,
      hasRobot: times('195') > 0,
      isFundBought: times('31') > 0,
    };
  }

  private async checkHoldings(before: number): Promise<void> {
    this.paid = await this.database.transaction((db) => db.all<Order>('SELECT * FROM orders WHERE pay_status'));
    const has = this.holdings();
    has.gems -= before;
    const owed = this.expectedHoldings();
    if (JSON.stringify(has) !== JSON.stringify(owed)) {
      throw new Error(`paid for ${JSON.stringify(owed)}, has ${JSON.stringify(has)}`);
    }
    const open = this.paid.filter((order) => !order.status);
    if (open.length) throw new Error(`undelivered orders: ${JSON.stringify(open)}`);
  }
}
