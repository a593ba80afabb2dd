/**
 * Where the night clerk's shift ended. The first days introduce one new thing at a time.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const oldStreet = `
  mixed@1    交班        夜班结束了。来接班的同事，走路姿势不太对。
  easy@2     早市        鱼在盆里，秤在台上，卖鱼的在街上晃。
  mixed      讨价还价    三块五一斤。他们现在什么都不还价了。
  fast@3     准时送达    外卖超时两天，骑手还在跑。小心，他真的在跑。
  easy       谁家的伞    伞架上二十把伞，一把都没人来拿。
  shots@4    热油锅      早点摊还开着。油条，是扔过来的。
  rooms      公平秤      市场后屋有人在称土豆，称完又倒回去。
  waves      散市        广播准时喊了散市。这回他们都听见了。

  easy       陈记面馆    汤熬了三十年没断过火。昨天断了。
  rooms      后厨        灶台后头有人敲锅。敲的是求救的点子。
  mixed      加个蛋      墙上写着：加蛋两元。鸡跑了，价没改。
  ambush     回头客      进门没人，出门全是熟人。
  fast@13    早高峰      人人低着头看手机。眼睛没看路，脚没停。
  crowd      排队        队排到了街尾。没人知道前头卖什么。
  easy       老位子      靠窗第三桌，筷子摆好了，汤凉了。
  waves      楼上音响    楼上的音响响了一夜，半条街都来投诉了。

  mixed      老王杂货    抽屉里有本账，最后一行写着：明天还。
  easy@15    看门狗      杂货铺的狗还守着门。它不认识你了。
  ambush     公用电话    电话一响，全街都抬头。别接。
  easy       阁楼灯      杂货铺阁楼的灯，每晚亮三下。
  ambush     送货上门    三箱矿泉水，送到就走。他们也送到了。
  easy@11    买菜高峰    音乐一响，阿姨们就到齐。先让领队停下。
  bossEve    肉铺关门    肉铺的卷帘门，从里面被砍了一刀。
  boss       老刘说过，少一两，砍他。今天他少了一两。
`;
