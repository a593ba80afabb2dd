/**
 * The last trains are still on the departure board. One of them never left.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const station = `
  easiest    临江火车站  大屏写着：全部晚点。车站难得诚实。
  mixed      安检        请把包放进去。他们把自己也放进去了。
  shots@25   分拣        易碎品，轻放。他看不懂后两个字。
  easy       候车室      一张纸条：我坐下一班，你先走。
  fast       检票        开车前五分钟停止检票。还有六分钟。
  rooms      三号售票窗  三号窗口卖出了最后一张票，单程。
  elites@26  搬家师傅    冰箱，钢琴，你。一趟。
  mixed      方便面      车厢里的味道，隔着站台都认得。
  ambush     接站        出站口举牌子的，都在等你。
  easy       站台钟      钟快了两分钟，是站长故意的。怕人赶不上。
  crowd      春运        一年一次。今年没人回得去，都来了。
  waves      晚点通知    再晚点两小时。候车的人不同意。

  easy       站前旅馆    有热水，有电视，有个一直没退房的人。
  mixed      黄牛        要票吗？有票吗？退票吗？
  shots      托运        超重的，他直接扔给你。
  rooms      寄存处      大爷守着三百件行李，一件没丢。
  fast       换乘        同站换乘，步行两分钟。他们用跑的。
  easy       明信片      一沓没寄的明信片，地址都是同一家。
  elites     大件        门太窄，师傅把门也搬走了。
  ambush     拼车        还差一位，马上走。后面来了九位。
  crowd      旅行团      跟着小旗走。旗子丢了，团没散。
  easy       报刊亭      头条停在那天：明日有雨，出门带伞。
  mixed      丢了票      他在找票，翻每个人的口袋。
  rematch    赶外地的演出，锣鼓先上了车。

  easy       站前商铺    卷帘门上写着：回家了，过完年见。
  fast       赶末班      末班车的哨声，比什么都管用。
  shots      爆仓        包裹堆到天花板。掉下来的都有编号。
  rooms      餐车        餐车里有人在炒饭。盒饭十五，不送汤。
  elites     号子        两个师傅，一根杠子，一句号子。
  ambush     隧道        隧道不长。灯灭的时候，会变长。
  mixed      补票        没票的先补票。他们补得很认真。
  waves      拦车        车不能停，他们就站在铁轨上等。
  easy       绿皮车      第六节车厢，每个座位都有人擦过。
  crowd      到站        本次列车终点站到了。全体下车。
  bossEve    铁轨        没有电的铁轨，在微微发抖。
  boss       他从不晚点。今天这班，是来接你的。
`;
