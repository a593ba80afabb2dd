/**
 * The bell still rings at half past seven.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const school = `
  easiest    校门        铃声照常响。学生早接走了，来上课的全是大人。
  crowd      早读        他们还在早读。听不懂念什么，声音挺大。
  easy       失物招领    三个水壶，一只手套，一张写着“对不起”的纸条。
  shots@8    粉笔头      补课老师扔粉笔，三十年没脱过靶。
  rooms      三年二班    讲台底下有人在喘气，很轻，很小声。
  easiest@7  食堂        食堂大叔还在颠勺。离他三步远，别问为什么。
  fast       下课铃      下课铃响了。别站在走廊中间。
  easy       黑板报      “迎接新学期”。粉笔画的太阳还在笑。
  crowd@27   课间操      健身私教来带操。他说：再来一组。
  ambush     点名        老师点名，没人答到。出门时，全到了。
  mixed      五毛辣条    老板不在，钱放桌上。这是规矩。
  waves@37~rain 家长会   下雨天，家长撑着伞来。子弹顺着伞面滑走。

  easy       图书馆      请保持安静。这里终于安静了。
  mixed      逾期        这本书逾期七百天，罚款够买下图书馆。
  rooms      阅览室      有人用百科全书堵门，堵到了第九卷。
  shots      随堂抽查    会的举手，不会的低头。快低头。
  easy       借书卡      卡上最后一个名字，是第一次来借书。
  fast@22    八百米      夜跑的人都来了。八百米，他们都想及格。
  ambush     自习室      占座的书包还在。占座的人也回来了。
  easy       午餐时间    今天炖肉。大叔自己也在锅边冒烟。
  fast@14    运动会      吃播主播也报了名。别站在他旁边。
  rooms      广播站      广播里放着儿歌。有人每天准时换磁带。
  easy       沙坑        沙坑里有座城堡，插着一面牙签旗。
  rematch@38 他说学校也欠物业费，还带来了送气的。

  mixed      教师宿舍    窗台上一排作业本，红笔批到一半。
  easy       校车        校车停在老地方，暖风还开着一点点。
  barrage@28 错题本      程序员来接孩子，键盘还抱在手里。
  ambush     家访        家访不用预约。他们也没约。
  rooms      医务室      校医留了字条：碘酒在左边，糖在右边。
  pack@32    放学了      接孩子的牵着狗。退役的，没忘本行。
  easy       值日生      今天的值日生是你。地有点脏。
  waves      补考        来补考的，比来考试的多。
  easiest@23 毕业照      请了魔术师助兴。来，抽一张牌。
  rooms      时间胶囊    树下埋着铁盒：“给十年后的我们”。先不挖。
  bossEve    空教室      全校的椅子都搬上了桌。教导主任今晚巡楼。
  boss       头发太长，作业太少。站住，说的就是你。
`;
