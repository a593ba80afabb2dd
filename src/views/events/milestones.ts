import { claimMilestone } from '../../center/actions/events';
import { EVENTS, type MilestoneEventId } from '../../center/events/table';
import { Label, type NodeSpec } from '../../engine';
import { label, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { TrackList, trackList } from '../rewards/track';
import { ClaimGuard } from '../shop/claimGuard';

const HEIGHT = 800;

export const milestones = (name: string, title: string): NodeSpec =>
  popup({ name, w: 620, title }, [
    label('lab_floorNum', '', { style: 'heading', w: 400, h: 40 }),
    trackList('n_goals', { w: 600, h: HEIGHT, y: -HEIGHT / 2 }),
  ]);

/** Base class of the screens with rewards for reaching certain numbers of draws or floors in an event. */
export abstract class Milestones extends BaseView {
  private readonly goals = this.find('n_goals', TrackList);
  private readonly claims = new ClaimGuard(this);

  /** Shows the milestones of an event. `caption` is the text in front of the current number of draws or floors. */
  protected fill(event: MilestoneEventId, caption: string): void {
    const progress = EVENTS[event].milestones.progress(this.gd.netData);
    this.find('lab_floorNum', Label).text = `${caption}${progress}`;
    this.refresh(event);
    this.goals.scrollToStep(this.gd.milestoneToShow(event));
  }

  private refresh(event: MilestoneEventId): void {
    this.goals.show(this.gd.eventMilestones(event), (_, goal) => this.claim(event, goal));
  }

  private claim(event: MilestoneEventId, goal: number): void {
    this.claims.run(
      (done) => claimMilestone(this.gd, event, goal, done),
      () => this.refresh(event),
    );
  }
}
