/**
 * The street that never sleeps has lost a letter from its sign.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const nightMarket = `
  easiest    不夜街      霓虹坏了一个字，现在叫“夜街”。
  mixed@23   魔术师      选一张牌，别看。牌会自己来找你。
  easy       票根        戏院门口满地票根，全是最后一场。
  shots      三张牌      三张牌，猜哪张是红的。都是。
  rooms      后台        演员躲在戏箱里，妆化了一半。
  fast       赶场        八点一场，八点半一场。他们赶得上。
  elites@24  司仪        他说请亲友上台。请一次，来两个。
  easy       糖画        转盘停在龙上。老人说，难得。
  ambush     返场        掌声没停，他们就一直返场。
  crowd      夜市        从街头挤到街尾，要四十分钟，或者一辈子。
  mixed      托儿        台下喊好的都是托儿。现在也是。
  waves      喜宴        新人没到，宾客已经开席了。

  easy       砂锅粥      粥还温着。老板娘说先喝，钱下次给。
  mixed      醉汉        他们本来就这么走路。
  rooms      牌桌底下    桌上的牌没动。有人在桌下数你的脚。
  shots      飞牌        第一张打灯，第二张打你。
  fast       收摊        不知谁喊了一声，整条街都跑起来。
  easy       照相馆      橱窗里的全家福，每天有人擦。
  ambush     算命摊      他说你今天有贵人。说完把人叫来了。
  elites     证婚人      请新郎新娘交换位置。他没说和谁。
  crowd      跨年        倒数从一百开始。数到三，没有然后。
  easy       仙女棒      烟花摊还剩三支仙女棒。今晚点一支。
  mixed      当铺        死当一件西装，袋里有张请柬。
  rematch    他给夜市带来了新味道。

  easy       点灯人      灯笼每晚有人点。问是谁，都说不是。
  shots      硬币戏法    硬币从你耳朵后面变出来，带响的。
  rooms      蜜月套房    床上的玫瑰干了。票还留着。
  fast       抢花球      捧花抛出去了，全场冲了过来。
  mixed      戏迷        一出戏听了半辈子，走音都跟着走。
  ambush     大变活人    箱子打开，空的。回头，满的。
  elites     武行        大轴登场前，先上两位武行。
  waves      满座        座无虚席，站票也卖完了。
  easy       检场人      散了戏他还扫台。扫到第三百晚。
  crowd      叫好        台下一声好，台上就得来真的。
  bossEve    锣鼓        空戏台上，锣鼓自己响了一通。
  boss       唱了四十年霸王。虞姬都改行了，他没有。
`;
