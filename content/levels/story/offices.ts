/**
 * Overtime under a red moon. Dinner is free.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const offices = `
  easiest    软件园      福利很好，晚饭免费。代价是晚饭时间。
  mixed@28   程序员      他说能跑就别动。他自己倒是在动。
  shots      报错        错误四〇四，找不到大脑。他开始扔键盘。
  easy       工位        显示器上贴着：别关机，在跑。
  elites@27  私教        办卡吗？他打你一拳，自己就精神一点。
  rooms      机房        备份完成。备份完成。有人在里面陪它说话。
  fast       抢会议室    两点的会，一点五十九冲进去五组人。
  easy       好椅子      三千块的椅子，坐出了三百块的腰。
  ambush     线上事故    群里只发了一个问号，全组都到了。
  crowd      早会        站着开的会，说是会短一点。
  mixed      需求变更    昨天要圆的，今天要方的，明天要你。
  waves      上线夜      今晚必须上线。谁都别想走。

  easy       胶囊旅馆    一格一格的灯，像没下班的楼。
  elites     卧推        他喊：保护一下！没说保护谁。
  mixed      蛋白粉      一勺，两勺，三勺。现在他看谁都像鸡胸。
  rooms      淋浴间      有人在里面唱歌，唱到停水也没停。
  shots      键盘侠      平时只在网上吵。今天线下见。
  fast       动感单车    车没动，人动了。
  easy       年卡        年卡还剩三百天。他说下周一开始。
  ambush     体测        深呼吸，转身。体脂和人数都超标了。
  crowd      团操课      跟上节奏，再来八个。又来了八个。
  mixed      周报        本周完成：走路。下周计划：走路。
  easy~dawn  天台日出    加班到天亮的人，都见过这里的日出。
  rematch    他来催加班的人回家。方式不太温柔。

  easy       停工的楼    广告牌写着：明年春天入住。燕子先住进来了。
  elites     举铁        他把钢筋掰弯了，说手感一般。
  mixed      实习生      他还在找工位。找了一百天。
  rooms      毛坯房      毛坯房里住着一户人，窗户是画的。
  fast       甩锅        锅在天上飞，谁接到谁跑。
  shots      代码审查    意见很尖锐，附带一个机械键盘。
  ambush     门禁卡      滴，验证通过。后面的也都跟着通过了。
  waves      封闭开发    门从外面锁了，直到项目结束。
  easy       泡面墙      三百个空桶砌了一道墙。还真挡风。
  crowd      校招        专业对口，能吃苦。来了三千人。
  bossEve~blood 镜子        红月亮升起来，健身房的镜子里多了一个人。
  boss       他练了二十年，就为了有人看一眼。看吧。
`;
