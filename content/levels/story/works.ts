/**
 * The furnace cooled down; the night shift never clocked out.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const works = `
  easiest    红光厂      大门上写着：高高兴兴上班来。下一句掉了。
  mixed@21   化工师傅    离他两步远。他身上的味道会咬人。
  easy       更衣室      柜门上贴着孩子的画：爸爸在冒烟。
  fast@22~dusk 夜跑者    反光条一闪，人已经到了。
  rooms      三车间      三车间还亮着灯。有人在给机器上油。
  mixed      安全生产    发现隐患请上报。隐患自己走过来了。
  elites     两位师傅    两个师傅并排走，雾就连成了片。
  ambush     换班        白班刚走，夜班就到。中间只有一分钟。
  shots      投料        原料从二楼投下来，没对准料口。
  easy       菜票        一张两毛的菜票，夹在安全手册第一页。
  crowd      厂庆        五十周年，退休的也都回来了。
  waves      泄漏        警铃响了。他们都往有人的地方走。

  easy       成品库      满库的搪瓷杯，印着：先进工作者。
  mixed      搬桶        桶上画着骷髅。搬桶的不用画。
  fast       计件        一件三毛。为了三毛，他们跑得飞快。
  rooms      化验室      化验员用烧杯泡面。六百毫升，刚好。
  elites     防护服      裹得最严实的那个，最难劝。
  easy       余温        最后一炉钢凉了三个月，摸上去还有点温。
  ambush     下夜班      三点钟厂门一开，人潮没停过。
  shots      废料池      池边有人捞东西，捞上来就甩。
  mixed      工间操      腰椎不好的，动作最大。
  easy       自行车棚    三百辆自行车，都没上锁。
  crowd      技术比武    冠军奖一台风扇。全厂都来了。
  rematch    他来厂里，找一条能开的船。

  easy       车队        副驾上坐着一只毛绒熊，系着安全带。
  mixed      气焊        火光一闪，记得闭眼。
  elites     锅炉房      锅炉工一百八十斤，带着一百八十度。
  rooms      值班室      热水瓶还是满的。他说等领导回来再走。
  fast       抢修        三分钟到现场。现场是你。
  ambush     烟囱        烟囱底下有道小门。进去凉快，出来热闹。
  waves      停产整顿    工人不同意停产，来找你整顿。
  easy       厂猫        厂里的猫排队领饭。它们还认得饭点。
  shots      试剂架      架子倒了。颜色都很好看，别碰。
  crowd      班车        一辆班车四十座，下来一百二十人。
  bossEve    厂长办公室  办公室的灯亮了，门缝里流出一层绿雾。
  boss       他说排放达标。现在超标的是他自己。
`;
