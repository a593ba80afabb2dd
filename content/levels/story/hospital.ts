/**
 * They came here for help.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const hospital = `
  easiest    挂号        取号机还在出号。你前面有四百一十二位。
  crowd      门诊        坐诊的都站起来了。
  easy       候诊区      杂志上的填字游戏，差最后一格。
  fast@10    快递到了    小哥问你在不在家。你最好不在。
  rooms      三病区      三病区有人按铃，每半小时一次，很准时。
  shots@9    打针        护士说不疼，就一下。她没说在哪。
  mixed      探视时间    探视时间已过。他们不这么想。
  ambush     叫号        叫到你的号了。全大厅都回了头。
  fast@39    下雪天      山上没吃的了，野猪进了城。别站在它正前面。
  easy       花篮        早日康复。花干了，字还是红的。
  crowd~night 急诊夜班    急诊的灯一亮，他们就往里送。送的是自己。
  waves@42   专家号      号贩子撒了一把号。看准空当，钻过去。

  easy       仁心药房    她在药盒上写大字：一天三次，要吃饭。
  mixed      送药        三楼的药没人送。今天你顺路。
  mixed@40   看镜头      老法师要拍一张。闪光灯一亮，你就动不了。
  rooms      配药室      柜子后面有人数药片，数到一千又重来。
  easy       体重秤      投币称重。它说：你瘦了，要多吃点。
  easiest@43 吊瓶        大爷走不动，扔得远。要他停手，你得走过去。
  ambush     处方        字看不懂。等看懂了，人已经围上来了。
  pack       急件        “急件”两个字，把他们都激动坏了。
  rooms@19   半价冰棍    冬天的冰棍半价。踩到化了的，跑不快。
  easy       轮椅        轮椅自己滑到了门口。是坡道，一定是坡道。
  crowd      流感季      每年这时候都排队。今年没人咳嗽，更吓人。
  rematch@41 她来开病假条。门口有人牵着狗等她。

  easy       陪床        折叠椅，保温桶，拖鞋。陪床的人下楼打水去了。
  mixed      病号饭      今天是稀饭。昨天也是，明天也是。
  rooms      天台        有人在天台晒床单，拼了一个“在”字。
  ambush     一楼西侧    指示牌写着：太平。别信。
  pack       担架        让一让，让一让。他们推着空担架跑。
  easy@44    大鹅        花园的湖冻上了，大鹅搬进了门诊。它不让路。
  barrage    皮试        二十分钟没反应就可以走。你撑二十分钟。
  waves      查房        主任带队查房，一床一床地查。
  easy@34    冬泳        冰面上凿了个洞。大爷刚上岸，浑身冒着热气。
  crowd      出院手续    今天所有人都要出院。
  bossEve    手术中      三号手术室的灯亮了两个月，今天灭了。
  boss       地上的麻药结了冰，踩上去腿就软。他在洗手。
`;
