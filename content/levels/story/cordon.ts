/**
 * The cordon was meant to keep the zombies in. In the end, it held nobody back.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const cordon = `
  easiest    封锁线      牌子上写着：前方禁止通行。背面也写着。
  mixed@30   信号员      他管放信号弹。信号一亮，该跑的是你。
  fast@32    巡逻犬      它听得懂“坐”。现在不听了。
  easy       岗亭        岗亭里一封家书，开头写了六遍。
  shots      三连发      他一抬手就是三下。中间别站人。
  rooms      帐篷        帐篷里有人下棋，棋子是纽扣。
  elites@31  押运员      箱子里是什么，他也不知道。他只负责送到。
  mixed      铁丝网      外面的想进来，里面的想出去。都没成。
  ambush     例行检查    请熄火，请下车，请回头。
  easy       探照灯      四十秒转一圈。第三十九秒最黑。
  crowd      换防        新的一队来了，旧的一队没走。
  waves      夜袭        照明弹升起来，满地都是影子。

  easy       消防队      靴子立在滑杆边，鞋带都松好了。
  fast       出警        从铃响到出门，四十五秒。他们没退步。
  mixed      云梯        云梯升到最高，上面挂着一只气球。
  rooms      水带间      有人把自己裹在水带里，睡得很沉。
  elites     背靠背      两个押运员背靠背，没有死角。
  shots      沙袋后面    沙袋后面在点名。点到谁，就朝谁扔。
  easy       队犬        队里的狗每天去门口等。今天也等到很晚。
  ambush     假人        草地上躺着一排演练用的假人。第三个动了。
  mixed      正字        哨所的墙上，正字画满了三面。
  crowd      撤离        最后一趟撤离车，三个月还没开走。
  easy       念诗        频道里有人念诗。念完说：完毕。
  rematch    它是沿着消防水道来的。

  easy       军需库      一千双新鞋，只剩四十八码。
  shots      火力点      两处火力，一条直路。绕着走。
  elites     护送        箱子早就空了。他还在护送。
  rooms      掩体        掩体里传来呼噜声。活人才打呼噜。
  fast       犬队集合    六条狗，一个队长。队长在后面追。
  ambush     雷区        牌子写着：雷区。牌子后面有人。
  mixed      口令        口令？他等你回答。答什么都不对。
  waves      总攻        天一亮就攻。天没亮，他们就到了。
  easy       熄灯号      没人吹号。九点一到，灯还是灭了。
  crowd      归队        走散的都归队了。站得不太齐。
  bossEve    炮位        山坡上的炮，今天自己转了个方向。
  boss       最后一道命令是坚守。没人下过第二道。
`;
