/**
 * Back in the old street, after three days of rain.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const flood = `
  easiest~rain 回到老街    雨下了三天。老王的招牌还挂着，歪了一点。
  mixed      积水        水没过脚踝。水里还有别人的脚踝。
  elites@29  通渠师傅    他从井盖下面上来，味道先到。
  easy       账本        老王的账本多了一行：阿守，五块，请顿饭就行。
  fast~rain  抢沙袋      堤要漫了。他们也在跑，方向不对。
  rooms      借盐        整条街淹了一层。二楼隔窗喊：有盐吗？
  mixed~rain  雨衣       都穿着黄雨衣，分不清谁是谁。先打招呼。
  ambush     井盖        走路别踩井盖。踩了，别回头。
  shots~rain 漂流        冰箱漂过来，沙发漂过来，砖头也过来。
  easy       修伞        修伞的坐在屋檐下。这几天生意最好。
  crowd~rain 避雨        屋檐下挤满了人。你来晚了。
  waves~storm 决口       水从东头来。他们从水里来。

  easy~rain  听雨        听雨茶楼，终于名副其实。
  elites     堵了        师傅说堵了。什么堵了，他掏给你看。
  mixed      摆渡        门板当船，铁锹当桨，一位五块。
  rooms      三楼棋局    水涨一层，他们搬一层。棋还没下完。
  fast       追拖鞋      拖鞋漂走了。他们和你都不想放弃。
  easy       青石板      水退了一点，石板上的字又看得见了。
  ambush     抽水机      机器一响，什么都抽上来了。
  shots      打雷        闪电照亮一排人。数到三，东西就到了。
  mixed      街坊        都是老面孔。名字还叫得出来，先别叫。
  easy       那只猫      猫坐在招牌上等雨停。老秦认得它。
  crowd      排队领粮    一人一袋，排好队。粮没来。
  rematch    他来抗洪，顺便展示一下背。

  easy       东主有喜    “东主有喜，停业三天。”第三百天。
  elites     管道深处    两位师傅，一条管子，谁都不让谁。
  mixed      水位线      墙上每年画一道水位线。今年的在头顶。
  rooms      纸船        阁楼里有个孩子在折纸船，折了四十七只。
  fast       洪峰        第二次洪峰，比预报早到十分钟。
  ambush     暗渠        老街底下，还有一条老街。
  shots      瓦片        风一过，整条街的瓦都在挑人。
  waves      孤岛        四面都是水，四面都有人上岸。
  easy       放晴        云开了一条缝，全街都抬头。包括他们。
  crowd      回城        他们都想家了。走了很远，走回来了。
  bossEve    水下的影子  水面很平。有个影子从街头游到街尾。
  boss       七年前有人放生了它，还许了个愿。它都记着。
`;
