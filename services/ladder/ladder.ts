import type { Accounts } from '../accounts';
import { seasonAt, startOf, type Run } from '../calendar';
import { Refusal, type House } from '../topic';
import { Group, newGroup, no, type GroupRecord, type LogEntry, type Rules } from './group';
import type { Face } from './people';

/** A player as a ladder knows him: his team, and where he stands. */
interface Duelist {
  face: Face;
  /** The team as his game sent it, and as it was at the end of the last round. */
  data: string;
  past: string;
  uploads: number;
  uploadDay: number;
  season: number;
  grade: number;
  group: number;
}

export interface Entry extends Face {
  rank: number;
  userId: number;
  data: string;
}

export interface View {
  season: Run;
  /** The running round; one more than there are when the season is over. */
  round: number;
  grade: number;
  rank: number;
  lastRank: number;
  data: string;
  entries: Entry[];
}

const UPLOADS = 10;
const DAY = 86_400_000;
/** Whoever ends a season up to here plays the next one a grade higher. */
const PROMOTED = 10;

/** One ladder with all its groups: `name` is that of its documents. */
export class Ladder {
  constructor(
    private readonly house: House,
    all: Accounts,
    private readonly name: string,
    private readonly rules: Rules,
  ) {
    all.farewells.push((id) => this.leave(id));
  }

  private fileOf(id: number): string {
    return `${this.name}/players/${id}`;
  }
  private groupFile({ season, grade, group }: Pick<Duelist, 'season' | 'grade' | 'group'>): string {
    return `${this.name}/${season}-${grade}-${group}`;
  }

  private get season(): Run {
    return seasonAt(this.house.now());
  }
  /** Where everybody plays one season he is still in his own, however long ago it has ended. */
  private seasonOf({ season: number }: Duelist): Run {
    return { ...this.season, number, start: startOf(number) };
  }
  private roundOf({ start }: Run): number {
    const { rounds, roundDays } = this.rules;
    return Math.min(Math.floor((this.house.now() - start) / (roundDays * DAY)), rounds) + 1;
  }
  /** Nobody fights in the pause. */
  private needSeason(season = this.season): void {
    if (this.roundOf(season) > this.rules.rounds) throw new Refusal(no.over, '');
  }

  private async group(
    of: Pick<Duelist, 'season' | 'grade' | 'group'>,
  ): Promise<{ group: Group; keep: () => Promise<void> }> {
    const { shelf, now } = this.house;
    const start = startOf(of.season);
    const file = this.groupFile(of);
    const record = await shelf.take<GroupRecord>(file, () => newGroup(this.rules, of.grade, start));
    const group = new Group(record, this.rules, of.grade, start, now());
    if (group.hasClosed) {
      for (const owner of group.castShadows()) {
        const duelist = await this.house.shelf.find<Duelist>(this.fileOf(owner));
        if (!duelist) continue;
        duelist.past = duelist.data;
        await shelf.keep(this.fileOf(owner));
      }
      await shelf.keep(file);
    }
    return { group, keep: () => shelf.keep(file) };
  }

  /** Into the season that is on. His team comes along, and a good place in the last one lifts him. */
  private async enter(id: number, duelist: Duelist): Promise<void> {
    const { number } = this.season;
    if (duelist.season === number || (duelist.season && this.rules.isOnce)) return;
    let { grade } = duelist;
    if (duelist.season) {
      const rank = (await this.group(duelist)).group.rankOf(id);
      if (rank && rank <= PROMOTED) grade = Math.min(grade + 1, this.rules.grades - 1);
    }
    await this.seat(id, duelist, { season: number, grade });
  }

  private async seat(id: number, duelist: Duelist, where: Pick<Duelist, 'season' | 'grade'>): Promise<void> {
    for (let number = 1; ; number++) {
      const { group, keep } = await this.group({ ...where, group: number });
      if (group.isFull && !group.rankOf(id)) continue;
      Object.assign(duelist, where, { group: number });
      group.join(id, duelist.face, duelist.data);
      await Promise.all([keep(), this.house.shelf.keep(this.fileOf(id))]);
      return;
    }
  }

  /** Where he plays; refuses who has sent no team yet. */
  private async of(id: number): Promise<{ duelist: Duelist; group: Group; keep: () => Promise<void> }> {
    const duelist = await this.house.shelf.find<Duelist>(this.fileOf(id));
    if (!duelist) throw new Refusal(no.noTeam, '');
    await this.enter(id, duelist);
    return { duelist, ...(await this.group(duelist)) };
  }

  /** The same, refused when his season is over. */
  private async playing(id: number): ReturnType<Ladder['of']> {
    const found = await this.of(id);
    this.needSeason(this.seasonOf(found.duelist));
    return found;
  }

  async promote(id: number): Promise<void> {
    const duelist = await this.house.shelf.find<Duelist>(this.fileOf(id));
    if (duelist) await this.enter(id, duelist);
  }

  /** `isForced`: the game's own doing, which costs none of the day's uploads. */
  async upload(id: number, face: Face, data: string, today: number, isForced = false): Promise<void> {
    this.needSeason();
    const fresh = { face, data, past: '', uploads: 0, uploadDay: today, season: 0, grade: 0, group: 0 };
    const duelist = await this.house.shelf.take<Duelist>(this.fileOf(id), () => fresh);
    if (duelist.uploadDay !== today) Object.assign(duelist, { uploads: 0, uploadDay: today });
    if (!isForced && duelist.uploads >= UPLOADS) throw new Refusal(no.uploads, '');
    Object.assign(duelist, { face, data, uploads: duelist.uploads + (isForced ? 0 : 1) });
    await this.enter(id, duelist);
    this.needSeason(this.seasonOf(duelist));
    await this.seat(id, duelist, duelist);
  }

  async view(id: number, most: number): Promise<View> {
    const { duelist, group } = await this.of(id);
    const season = this.seasonOf(duelist);
    const entries = group.seats.slice(0, most).map((one, i) => this.entry(group, one, i + 1));
    return {
      season,
      round: this.roundOf(season),
      grade: duelist.grade,
      rank: group.rankOf(id),
      lastRank: group.member(id).lastRank,
      data: duelist.data,
      entries: await Promise.all(entries),
    };
  }

  private async entry(group: Group, userId: number, rank: number): Promise<Entry> {
    const shadow = group.shadow(userId);
    if (!userId || (!shadow && !group.member(userId))) {
      if (!userId) return { ...NOBODY, rank };
      const { face, team } = group.person(userId);
      return { rank, userId, ...face, data: JSON.stringify(team) };
    }
    const duelist = await this.house.shelf.find<Duelist>(this.fileOf(shadow?.owner ?? userId));
    if (!duelist) return { ...NOBODY, rank };
    return { rank, userId, ...(shadow?.face ?? duelist.face), data: shadow ? duelist.past : duelist.data };
  }

  async begin(id: number, target: number, rank: number): Promise<number> {
    const { group, keep } = await this.playing(id);
    const fight = group.begin(id, target, rank);
    await keep();
    return fight;
  }
  async end(id: number, fight: number | null, isWon: boolean): Promise<void> {
    const { group, keep } = await this.playing(id);
    group.end(id, fight, isWon);
    await keep();
  }
  async sweep(id: number, target: number, rank: number): Promise<void> {
    const { group, keep } = await this.playing(id);
    group.sweep(id, target, rank);
    await keep();
  }

  async log(id: number): Promise<LogEntry[]> {
    return (await this.playing(id)).group.logOf(id);
  }

  private async leave(id: number): Promise<void> {
    const duelist = await this.house.shelf.find<Duelist>(this.fileOf(id));
    if (!duelist) return;
    await this.house.shelf.drop(this.fileOf(id));
    const record = await this.house.shelf.find<GroupRecord>(this.groupFile(duelist));
    if (!record) return;
    new Group(record, this.rules, duelist.grade, startOf(duelist.season), this.house.now()).leave(id);
    await this.house.shelf.keep(this.groupFile(duelist));
  }
}

const NOBODY: Omit<Entry, 'rank'> = {
  userId: 0,
  nickname: '',
  headicon: 1,
  avatar_frame: 1,
  role_title: 0,
  role_skin_id: 0,
  data: '',
};
