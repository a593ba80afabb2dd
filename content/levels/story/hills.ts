/**
 * Behind the reservoir, where someone planted trees for nineteen years.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const hills = `
  easiest    后山        山里空气好。城里人以前花钱来吸。
  mixed@34   冬泳大爷    零下十五度他也下水。现在他上来了。
  shots@33   养蜂人      他招手，别过去。招手的不止他。
  easy       防火值班    墙上的值班表，画了十九年的勾。
  rooms      熏肉房      梁上挂着腊肉，底下坐着猎人，都不说话。
  fast       下山        下山的比上山的快。他们在下山。
  elites     蜂场        二十个蜂箱，两个主人，一片黑云。
  easy       泉水        竹筒接着泉水，旁边放着两个杯子。
  mixed      抄近路      他们说抄近路。抄了五个月。
  ambush~fog 起雾        雾里有人唱山歌。对面也有人接。
  crowd      踏青        春天到了，全城都来爬山。
  waves      林火        火从西坡来，他们从火里来。

  easy       年轮        数到中间那一圈，是他出生那年。
  shots      冰水        大爷说提神。一桶下来，腿先睡着了。
  mixed      伐木        倒树要喊一声“顺山倒”。没喊的也倒了。
  rooms      防空洞      洞里住着一支登山队，平均七十一岁。
  fast       野猪道      让一让。野猪也在躲他们。
  elites     割蜜        蜜是甜的，过程不是。
  easy~dusk  星星        城里的灯灭了，星星就回来了。
  ambush     露营        帐篷七顶，脚印八十双。
  crowd      登高        都说登高能避灾。山顶站不下了。
  mixed      水库大坝    禁止游泳。牌子下面一排拖鞋。
  easy       鹿          一只鹿站在路中间，看了你一会儿，走了。
  rematch    他来山上，找新的阵地。

  easy       农家乐      老板不在，鸡当家。
  elites     冬泳队      大爷们列队下水，列队上岸，朝你来。
  shots      马蜂窝      谁捅的，已经不重要了。
  rooms      气象站      她每天上报气温，对面每天回：收到。是录音。
  fast       滚石        石头先到，人后到。
  mixed      守夜        林子里有灯在走。不是一盏。
  ambush     陷阱        猎人的陷阱还管用。被惦记的是你。
  waves      封山        进山口关了，出山口也关了。
  easy       小树        他种的树比他高了。他每天还量一次。
  crowd      还乡        从山里走出去的人，今天都回来了。
  bossEve    没有风      没有风，整片林子却往一边倒。
  boss       守了一辈子林子，林子最后认了他。
`;
