/**
 * Half price, then half of that, then "please take it".
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const mall = `
  easiest    百货大楼    自动门见谁都开，只是有点慢。
  mixed@13   低头族      他们不看路，只看脚。你的脚。
  easy@49    橱窗        橱窗里的模特换了个姿势。刚才不是这样的。
  elites@14  吃播        她说再吃一口就停。离她远点，真的会停。
  fast@51    限时抢购    倒计时，三，二，一。推车的大姐先到。
  rooms      试衣间      试衣间里有人问：这件显胖吗？
  mixed      扶梯        扶梯不动了，他们站得更整齐了。
  ambush@50  大喇叭      最后三天，最后三天！全层都听见了。
  easy       样板沙发    标价下面写着：别坐太久，会想家。
  crowd      抢鸡蛋      鸡蛋免费，每人限领一份，限排一天。
  dolls      换季        换季了，模特都搬到街上。数一数，多了几个。
  waves      周年庆      商场周年庆，凭热闹入场。

  easy       红星影院    今晚放映：未完待续。
  mixed@52   外卖站长    骑手不够，站长自己送。他还在叫人。
  rooms      放映室      放映员每晚还放一场。观众坐得满满的。
  bangs      小心轻放    今天来的都不能碰，碰了就响。离远点打。
  fast       散场        片尾字幕一出，大家都往外跑。
  easy       三号厅      情侣座上一副立体眼镜，一张纸巾。
  ambush     请勿拍照    闪光灯一亮，全厅都看你。
  umbrellas  伞阵        下雨了，伞都撑开了。子弹没用，走近点。
  shots      评论区      意见都很尖锐，而且会飞。
  easy       海报        “全国上映”那天，全国都没空。
  fans       粉丝见面会  粉丝都低着头。闪光灯全对着你。
  rematch    他说商场的吊顶不合格。

  easy       电玩城      最高分九十九万，留名：小夏。没人破过。
  fast       跳舞机      机器说：完美。他们真的踩在点上。
  parents    抓逃课      老师和家长一起来电玩城抓人。你也算。
  rooms      海洋球      球池最底下有个孩子，憋着不笑。
  elites     大胃王      冠军奖金一万。冠军在找下一碗。
  couriers   奶茶到了    点了一杯奶茶。全城的骑手都来送。
  waves      退换货      七天无理由。今天第七天。
  easy       寄存柜      三十七号柜：一束花，一块新手表。
  whistles   消防演习    一个吹哨，全层集合。别让他们看见你。
  crowd      清仓        最后三天。挂了三年，这回是真的。
  bossEve    购物车      满场购物车朝着一个方向。收银台的灯亮了。
  boss       她拆过一万个包裹，没有一个是别人寄给她的。
`;
