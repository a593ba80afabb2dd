/**
 * The evening breeze off the river, and nobody to meet there.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const riverside = `
  easiest    滨江步道    江风还是那阵江风，就是没人约了。
  mixed@20   钓鱼佬      他在那儿坐了四个月。别问他钓到没有。
  shots@19   冰棍车      老冰棍，一块钱。吃了跑不快。
  easy       江边长椅    椅背刻着两个名字，中间那颗心刻歪了。
  rooms      说书        他每天讲到“且听下回”。台下只有他自己。
  fast       骑行队      自行车没了，队形还在。
  mixed      轮渡码头    末班轮渡二十一点。表停在二十点五十九。
  ambush     野泳        水里冒出一个头，又一个，又一排。
  shots      甩竿        浮漂落在哪里，哪里就别站。
  easy       放生池      乌龟活得最久。它什么都看见了。
  crowd      龙舟赛      鼓点一响，两岸都站满了。
  waves      涨水        水涨上来，把他们也送上来了。

  easy       江景房      样板间正对江面。茶几上的水果是塑料的。
  mixed      遛娃        婴儿车里装的是白菜。卖菜的好主意。
  rooms      对岸的灯    对岸每晚有盏灯闪两下。这边也回两下。
  shots      冷链车      冷冻车门开着，寒气先下来。
  fast       不断更      晨跑第一百天。鞋掉了一只，没断更。
  easy       漂来的门    江上漂来一扇门，门牌是解放路十二号。
  ambush     江鲜馆      老板说鱼马上好。后厨出来一队人。
  mixed      钓位        这个钓位他占了十年。你踩到了。
  elites     扛包        码头的大个子，一肩两袋，一手一个。
  easy~dusk  晚霞        以前大家举着手机拍。现在你替他们看一眼。
  crowd~dusk 烟花夜      说好今晚放烟花。人都来了，烟花没来。
  rematch    江边风大，火更旺。他很满意。

  easy       江上有灯    值班日志：江上又有灯。查过了，是月亮。
  mixed      补网        网补好了，鱼跑了，人没跑。
  shots      冰窖        一车冰，一个大叔，一条走不快的路。
  rooms      船舱        舱底有人在煮面，香味漏出去半条江。
  fast       开船啦      汽笛一响，全跑着赶船。
  ambush     救生衣      二十件救生衣，每件里都有人。
  elites     水手        他们下船喝酒，没付过账。
  waves      靠岸        一条没人开的船，慢慢靠了岸。
  easy       江心洲      芦苇荡里一窝鸭子，六只，一只不少。
  crowd      渡口        要过江的都在这儿等。等了很久。
  bossEve    汽笛        半夜三声汽笛。港里早就没有船了。
  boss       船沉了，他没弃船。他把锚扛上来了。
`;
