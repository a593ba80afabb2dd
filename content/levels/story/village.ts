/**
 * The fields are sown, the dogs are loose, the circus is in town.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const village = `
  easiest    村口        村口的大喇叭还在播天气。明天，晴。
  mixed@15   狗不咬人    主人说，它不咬人。主人已经不说话了。
  easy       农机棚      拖拉机加满了油，钥匙在草帽里。
  fast@53    斗鸡        它赢过九十九场。第一百场，找上了你。
  shots      赶集        臭鸡蛋两块一斤，今天白送，扔过来的。
  rooms      粮仓        粮仓里睡着半村人。敲门对暗号：吃了没。
  mixed@16   八哥        它会说三句话。第三句是喊人。
  easy@54    烧秸秆      老赵说就烧一会儿。路都让他烧断了。
  ambush~dusk 夜路       狗叫不要紧。狗不叫了，才要小心。
  crowd      社戏        台上没人，台下坐满了。
  fast       抢收        要下雨了，全村都跑起来。
  waves@55   开饭        老丁一敲桶，野猪就下山。今天桶是空的。

  easy       王家老屋    春联还新：平安二字值千金。横批掉了。
  mixed      不锁门      谁家都不锁门。他们谁家都进。
  rooms      灶台        灶灰里埋着两个红薯，还是热的。
  fires      烧荒        一人一把火。走哪条路，得先看哪条没烧。
  easy       老井        井水很凉。桶上刻着名字，轮流用。
  ambush     鸡窝        摸到三个蛋，和十几双眼睛。
  mixed      乌鸦嘴      八哥说：你完了。它对谁都这么说。
  feast      办喜事      司仪请了三回。一回比一回来得多。
  easy       老槐树      树上系满红布条。最新的一条：别回来。
  elites     马戏团来了  卡车陷在村口。笼子门，是从里面开的。
  crowd      看热闹      锣一响，全村出门。老习惯。
  rematch    快递只到镇上，她亲自来村里取。

  easy       城里亲戚    二层小楼，瓷砖贴了半面。钱寄到一半。
  mixed      拴狗绳      绳子都断在同一个长度。
  fast       野狗        它们都有过名字。喊对了，会愣半秒。
  rooms      地窖        地窖里有人听收音机。只有沙沙声，也听。
  ambush     钻火圈      火圈还烧着。观众在你后面。
  elites     驯兽师      他的哨子还管用，只是换了谁听谁的。
  waves      流水席      八十桌，一桌不缺。缺菜。
  easy       晒秋        辣椒晒在屋顶，红了一片。没人收。
  shots      飞刀表演    靶子请假了。你站的位置刚好。
  crowd      加演        应观众要求，加演一场。
  bossEve    大笼子      最大的笼子空着，栏杆被掰开，像撩门帘。
  boss       演了二十年滑稽戏，没有一次是它自己想笑。
`;
