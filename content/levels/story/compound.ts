/**
 * Six blocks, one gate, everybody knows everybody.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const compound = `
  easiest    搬进来      大院门口贴着：外来车辆请登记。笔还连着绳子。
  mixed      登记一下    保安亭的本子翻开着，最后一栏：去向，不明。
  easy       三单元      三楼的门垫下面有钥匙。全院都知道。
  ambush@5   哨子        他一吹哨，整栋楼都知道你来了。
  rooms      五楼有人    五楼晾着衣服，每天换一件。
  easy       信箱        信箱里塞满广告。首付三成，拎包入住。
  fast@10    放门口就行  备注写着：别敲门。他还是跑来敲了。
  ambush     停电通知    今日停电，八点到八点。没写哪天的八点。
  shots      阳台        六楼在往下扔东西。物业说会处理的。
  easy@17    保安队      物业新配了盾牌。子弹打上去，像敲门。
  crowd      业主大会    三年没开成的业主大会，今天人齐了。
  waves      抄电表      门外说是抄电表的。先把门给抄了。

  mixed@6    太极        大爷推手四十年，子弹他也想推。
  easy       小卖部      冰柜里还有两根绿豆冰。化了又冻，冻了又化。
  rooms      门缝        门缝里塞出一张字条：作业写完了，妈妈没回来。
  easy       乒乓球台    水泥球台上压着两块砖，算是网。
  fast       遛弯        说好是遛弯，他们怎么跑起来了。
  ambush     借酱油      敲门借酱油。出来时酱油没了，人多了。
  mixed@16   鸽子笼      鸽子里混着一只八哥。它一喊，全院抬头。
  shots      晒被子      楼上晒被子，顺手又扔了个花盆。
  easy       老照片      楼道里贴着建厂合影。第二排左三，还在楼下。
  crowd~dawn 晨练        六点整，广播体操。全员到齐，动作不齐。
  mixed      门卫室      门卫室的挂钟慢五分钟。老秦说，慢点好。
  rematch@36 肉铺搬来大院了。骨头归大黄，别的归他。

  easy       老年茶室    棋盘上差一步就将军。谁也没动。
  rooms      三缺一      麻将桌边坐着三个人，等了很久了。
  fast       追公交      二十三路进站了。其实没有，但他们都信了。
  ambush     快递柜      取件码六位。柜门开了，后面也开了。
  easiest@26 搬家        车装满了。师傅说，还能再搬一个人。
  waves      投诉电话    有人投诉你太吵。他们上门来谈。
  shots@25   高空抛物    楼上那位分拣过快递，什么都扔，扔得准。
  easy       葡萄架      架子下的摇椅还在摇。应该是风。
  easy@18    停车位      抢车位抢了十年。加油站老李提着油桶来劝架。
  rooms      地下室      地下室存着全院的冬白菜，和一个不肯出来的人。
  bossEve    物业费      门上贴了最后一次催缴单，墨还没干。
  boss       他来收最后一笔物业费。押一付三，付什么他没说。
`;
