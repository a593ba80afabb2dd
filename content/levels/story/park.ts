/**
 * Old trees, a pond, and music at seven.
 * Each line describes a day: template[@newZombie][~sky] name briefing. Boss and rematch days have no name. For the
 * templates, see `../day-templates.ts`.
 */
export const park = `
  easiest~fog 公园晨雾    免费开放，不设闭园时间。没人来闭园了。
  mixed      遛鸟        笼子开着。鸟回来过，又走了。
  easy       湖心亭      石凳上刻着“到此一游”，日期是去年春天。
  crowd      广场舞      音乐一停，她们就看你。
  mixed@11   领队        她一挥手，后面就多两个。先找她。
  rooms      听雨茶楼    茶楼二层有人吹口哨，吹的是下班那首歌。
  shots@20   占钓位      湖边来了个钓鱼佬。浮漂落在哪里，哪里就别站。
  easy       相亲角      男，三十二，有房，爱干净。纸被雨打湿了。
  ambush     捉迷藏      数到一百。他们数得比你快。
  fast       晨跑        绿道五公里。有人跑了三个月还没停。
  mixed@33   花开了      养蜂人把蜂箱背来了。蜂认路，不认人。
  waves      占场地      东边要跳舞，西边也要跳舞。你在中间。

  easy       公园书屋    门口黑板：今日推荐，《怎样种番茄》。
  mixed      冰粉摊      遮阳伞还撑着，底下一圈影子。
  elders     晨练团      全团六十岁以上，没一个打得着的。
  fast       风筝        线断了，他们都去追。
  mixed@24   草坪婚礼    司仪一喊“有请”，宾客就往你这边走。
  ambush     合影        帮忙拍张照？镜头里的人越来越多。
  crowd      庙会        糖葫芦三块，套圈五块，挤一挤不要钱。
  mixed      第二排      第二排总是慢半拍，走路也是。
  clinic     社区义诊    人民医院来公园义诊。针管先到，人后到。
  easy       划船票      船票还剩半小时。船在湖底。
  rooms      假山洞      假山里藏着一家三口，和半袋米。
  rematch@21 他来公园散步，带着化工厂的病人。离远点。

  easy       管理员小屋  剪刀擦得很亮。他说草不剪，人就散了。
  mixed      禁止踩踏    牌子写着：小草在睡觉。踩醒的不是小草。
  fast       遛狗        绳子拖在地上。那头没有狗，有个人。
  crowd      夕阳红      合唱团在排练，只会一个音。
  ambush     露天电影    幕布还挂着。散场的时候，别回头。
  rooms      公厕        隔间里有人小声问：有纸吗？他问了三天。
  waves@30   彩排        演出前先试烟花。红光落在哪里，哪里就烧。
  easy       樱花        没人看，也开得很认真。
  shots      打水漂      石子跳了三下。第四下是你。
  neighbours 老街坊      头几天见过的街坊，今天都来公园看你。
  bossEve    空场地      空场地中央放着一台音响，红灯亮着。
  boss       从第一排跳到最后一排，她只服过音乐。
`;
