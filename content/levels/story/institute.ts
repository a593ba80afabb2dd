/**
 * Where it all began. The camp leaves its lights on for the heroes.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const institute = `
  easiest      研究所大门  闲人免进。门开着，没有闲人了。
  mixed@35     实验员      小陈的白大褂口袋里，还插着三支笔。
  shots        试剂        他说只是稀释过的。稀释了多少，没说。
  easy         访客登记    最后一页，签了四十个假名。
  rooms        观察室      玻璃后面有人举着字：外面还好吗？
  elites       安保主管    工牌权限最高，脾气也是。
  fast         逃生演练    演练过十二次。真的那次，都以为是第十三次。
  easy         小白鼠      小白鼠活得很好。它们在观察你。
  ambush       气闸        前门不关，后门不开。两边都有人。
  mixed        对照组      一组吃药，一组吃糖。吃糖的先跑了。
  crowd        志愿者      当年报名的都来了，问什么时候结账。
  waves        一级警报    广播说：请保持冷静。她自己在喊。

  easy         所长办公室  一杯茶，一封辞职信，日期是前一天。
  mixed        论文        第一作者，第二作者，第三作者，都还在改。
  shots        离心机      转速太高，盖子飞出来了。里面的也是。
  rooms        档案室      有人把记录全抄了一遍。用铅笔，怕停电。
  elites       课题组      他带的学生，都跟着他。
  fast         抢数据      最后一块硬盘，大家都想要。
  easy         空椅子      全所合影里，第一排空着一把椅子。
  ambush       十四号样本  十四号冷柜是空的。门从里面开的。
  mixed        保洁阿姨    她说每层都拖过了，只有地下三层不让进。
  crowd        答辩        台下都是评委。问题只有一个。
  easy         豆苗        窗台的豆苗发了芽。标签：对照组，未处理。
  rematch      他来找那些被砍掉的树。

  easy         地下三层    电梯只到二层。最后一层，要自己走。
  shots        冷库        零下八十度，他们的手还是很稳。
  mixed        实验日志    “今天它叫了我的名字。”后面没有了。
  rooms        七号舱      七号舱里的人问：外面，现在几点？
  elites       接应队      来接人的那一队，也在等人接。
  fast         走廊尽头    灯一盏一盏亮过来。他们也是。
  ambush       备用电源    电来了，门全开了。所有的门。
  waves        倒计时      自毁程序还剩十分钟。显示了半年了。
  easy         录音笔      “谁听到的话，告诉我女儿，爸爸今天不加班。”
  crowd        所有人      街坊，老师，骑手，都来了。整座城都来了。
  bossEve~dawn 天快亮了    营地的灯灭了一半。剩下的，留给早上的太阳。
  boss         他只是那天第一个没能回家的人。他还想回家。
`;
