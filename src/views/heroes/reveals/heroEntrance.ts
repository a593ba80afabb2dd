import { enums } from '../../../configs';
import { component, Skeleton, tween, preloadTextures, type NodeSpec } from '../../../engine';
import { node, QUALITY_COLOR, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { HeroFigure, heroFigure } from '../heroFigure';
import { beam, Beam } from './beam';

/** Returns the colour of a hero quality. Quality 1 is blue. */
export const heroQualityColor = (quality: number): number => QUALITY_COLOR[quality + 2];

/** How long and how far the hero walks out of the light, in seconds and pixels. */
const WALK_TIME = 0.55;
const WALK_DISTANCE = 46;

/** A place where a hero steps out of a beam of light. */
export class HeroEntrance extends BaseView {
  private readonly light = this.find('n_light', Beam);
  private readonly figure = this.find('sp_hero', HeroFigure);
  private readonly body = this.find('sp_hero', Skeleton);

  /** Whether the hero's textures are still loading. */
  private isLoading = false;

  /** Loads the hero, who remains invisible until `stepOut`. */
  prepare(hero: number): void {
    this.isLoading = true;
    this.figure.node.opacity = 0;
    this.figure.show(hero);
  }
  override update(): void {
    if (this.isLoading && this.body.data) this.isLoading = !preloadTextures(this.node);
  }

  /** Shows the light without the hero. */
  shine(quality: number): void {
    this.light.node.scale = 0.55 + 0.15 * quality;
    this.light.shine(heroQualityColor(quality));
  }

  /**
   * Makes the hero walk out of the light. Until the walk ends, only a silhouette in the colour of the hero's quality is
   * visible.
   */
  stepOut(quality: number): void {
    const { body } = this;
    const { node } = body;
    this.shine(quality);
    body.solidFill = 1;
    body.play('stroll', true);
    node.color = heroQualityColor(quality);
    node.opacity = 255;
    node.y = WALK_DISTANCE;
    node.scale = 0.72;
    tween(node)
      .to(WALK_TIME, { y: 0, scale: 1 })
      .call(() => {
        body.solidFill = 0;
        node.color = 0xffffff;
        body.play('idle', true);
        this.gd.mgr_game.playAudio(enums.audioType.daoguang);
      })
      .to(0.09, { scale: 1.07 })
      .to(0.12, { scale: 1 })
      .start();
  }
}

export const heroEntrance = (name: string, layout: LayoutProps): NodeSpec =>
  node(name, layout, [beam('n_light'), heroFigure('sp_hero', { opacity: 0 })], [component(HeroEntrance)]);
