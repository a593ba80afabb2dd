/**
 * Out of town: traffic is flowing, says the radio.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const ringRoad = `
  easiest    环城公路    出城方向，畅通。广播每天都这么说。
  mixed      收费站      过路费五块。栏杆抬着，钱放窗台。
  shots@18   加油站      九二还是九五？老李直接泼过来。
  easy       后座        一张安全椅，一只小鞋，一袋没开的饼干。
  fast       应急车道    应急车道被占了。占道的会跑。
  rooms      便利店      阿守看了一眼货架，忍不住把饮料摆正。
  mixed      堵车        堵了四个月，喇叭都没力气了。
  ambush     搭个便车    路边有人招手。停下来，一排人招手。
  shots      严禁烟火    牌子烧掉了一半，只剩“烟火”。
  easy       洗车        普洗二十，精洗三十，下雨免费。
  crowd      服务区      厕所排队，开水排队，上车的一个没有。
  waves      油罐车      车翻在路中间。今晚谁都别划火柴。

  easy       老赵修车    老赵要修好那辆大巴，带所有人走。
  mixed      补胎        前方五百米有钉子。钉子是补胎的撒的。
  elites     道路救援    来拖车的，力气都很大。
  rooms      大巴底下    车底伸出一只手，要十二号扳手。
  fast       限速四十    没有一个守规矩的。
  easy       行车记录    最后一段：孩子在唱歌，妈妈说快到了。
  ambush     顺风车      车上还有一个位子。原来不止一个。
  shots      借个火      就借个火。他们很大方。
  mixed      二手车      只开过一次，从来没洗过。
  easy       交通广播    主持人说，今天所有道路都很空。她哭了。
  crowd      连环追尾    前车停了，后面的全走下来理论。
  rematch    他在高速口，设了最后一道卡。

  easy       迎宾旅社    请勿打扰。牌子翻在里面那一面。
  mixed      钟点房      三小时六十。他们续了三个月。
  rooms      二〇四      二〇四的客人每天自己给自己打叫醒电话。
  shots      学徒        老郭的徒弟。火候没学会，火学会了。
  fast       退房        十二点前退房，不然加钱。十一点五十九。
  elites     夜宵摊      四位师傅拼一桌，等菜等急了。
  ambush     停车费      开走要交费。收费的都出来了。
  easy       公路日落    收音机没声，夕阳挺好。停五分钟。
  waves      火线        两头都烧起来了。守住中间这截路。
  crowd      出城        大家挑了同一天出城。
  bossEve    炭火        路边的烤炉自己亮了。炭是红的，孜然是新的。
  boss       生意最好那晚，他说今天不打烊。真没打烊。
`;
