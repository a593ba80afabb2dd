/**
 * Containers, cranes, and a tide that comes in on time.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const port = `
  easiest    东港        海风是咸的。集装箱里还有去不成的货。
  mixed      工地围挡    “施工给您带来不便，敬请谅解。”谅解了。
  easy       港务所      值班日志：今天也没有船。今天也没有船。
  elites@12  钢筋工      老韩抡锤的时候，看地，别看他。
  mixed      叉车        叉车还在倒。请注意，倒车。请注意，倒车。
  rooms      三号柜      集装箱里有人在敲。三短，三长，三短。
  fast       赶工期      工期还剩两天。他们跑着上工。
  ambush@48  电焊工      戴面罩的那位，别碰。一碰，全身都麻。
  shots      高空作业    上面在扔螺栓。他说扔完就下班。
  easy       渔市        一筐冻鱼，一块手写的牌子：最后一天。
  fast@47    抢食        海鸥抢馒头。抢不到馒头，就抢拿馒头的手。
  waves      卸货        船没来，货自己走下来了。

  easy       三号仓库    有人用粉笔数箱子，数了一遍又一遍。
  mixed      海关        有什么要申报的？他们已经在搜了。
  elites@31  押运        这批货有人押着。他挡得住子弹，也开得了枪。
  rooms      保温箱      保温箱里睡着两只猫和一个水手。
  fast       末班班车    最后一班车七点走。现在七点零一分。
  easy       漂流瓶      瓶子里的信：妈，船晚点了，你先吃。
  ambush@46  喂海鸥      大爷喂了十一年海鸥。他一招手，天就暗了。
  mixed      水泥车      罐子转了三个月，一直没倒出来。
  shots      抛锚        字面意思。低头。
  easy       灯塔        灯塔还亮着。它不知道没有船了。
  crowd@29   发工钱      听说今天结账，连下水道里的都上来了。
  rematch    港口的场地够大。她换了个新队形。

  mixed      修船铺      修船的修了半辈子，自己没坐过船。
  elites@45  装卸工      大力一次扛三袋。放下的时候，不看地方。
  easy       工棚        十二张床，十二个枕头，一张全家福。
  rooms      吊车上      对讲机里有人说：下面的人，听得到吗？
  fast       台风预警    八级大风。顺风的那帮人先到了。
  touts      黄牛码头    今天码头上全是卖票的。票会飞，也不退。
  waves      浇筑        今天必须一次浇完。中途不能停。
  easy       海鸥        海鸥偷了半个馒头。还好有人过得不错。
  zoo        检疫站      检疫站的笼子全开了。今天街上没有人。
  crowd      大潮        潮水退了，留下一滩人。
  bossEve    塔吊亮灯    塔吊的灯亮了。吊钩上晃着一只饭盒。
  boss       他在上面住了两百天。今天终于到点下班。
`;
