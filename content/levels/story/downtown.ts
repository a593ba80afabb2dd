/**
 * Two towers, one bank, and a roadblock that came too late.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const downtown = `
  easiest    天河大厦    大堂的喷泉还开着，像在等一个客户。
  mixed      打卡        迟到扣五十。他们每天都准时。
  elites@17  盾牌        子弹打在盾上没用。要有耐心，或者有刀。
  easy       十七楼      十一个杯子，一个蛋糕，蜡烛没点。
  fast       赶地铁      电梯满员。他们走楼梯，跑下来的。
  rooms      会议室      会开了六十天，还在讨论谁去开门。
  mixed      茶水间      咖啡机说：请清理残渣。
  ambush     碰个头      五分钟，简单碰个头。来了三十个人。
  shots      季度目标    目标定得很高，砸下来也很疼。
  easy       绿萝        绿萝长到了走廊。全公司只有它升了职。
  crowd      年会        抽奖没人走。一等奖是明天不上班。
  waves      裁员名单    名单贴出来了。大家来找你谈谈。

  easy       城市银行    金库开着。钱是唯一没人拿的东西。
  mixed      请到三号窗  三号窗口暂停服务。暂停了三个月。
  elites     押钞通道    两面盾牌，一条走廊。等他们转身。
  rooms      金库里      金库最安全。他进去才想起，门从外面开。
  fast       五点差一分  柜台要关了。冲。
  easy       零钱罐      一罐硬币，贴着：给妹妹买书。
  ambush     假警报      警报是假的。来的是真的。
  mixed      股票大厅    满屏都是绿的。他们的脸也是。
  shots      平仓        平的意思是，趴下。
  easy       保险柜      密码是生日。谁的生日，写在照片背面。
  crowd      送米送油    存钱送一桶油。全城都来存钱了。
  rematch    它走错了场子。保安没敢拦。

  easy       派出所      值班表写到一半，最后一个名字只有姓。
  mixed      失物        来领同一把伞的，排了三十个。
  elites     保安队      盾牌擦得锃亮，照得见你的脸。
  rooms      拘留室      一间从里面锁着。他说，这是全城最踏实的床。
  fast       晨训        口令还是老口令。跑法不太标准。
  ambush     笔录        姓名，年龄，你后面站的是谁。
  waves      封街        前后都拉了警戒线。线里只有你。
  easy       锦旗墙      拾金不昧，拾金不昧，拾猫不昧。
  shots      灭火器      灭火器过期了，只能拿来扔。
  crowd      紧急集合    哨声三长两短。能站起来的都站起来了。
  bossEve    熄灯        整条街的警灯同时灭了，只剩一盏在转。
  boss       他守这条街，守到最后一天。没人通知他换岗。
`;
