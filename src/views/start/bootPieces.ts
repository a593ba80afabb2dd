import { component, ProgressBar, Sprite, type ComponentSpec, type NodeSpec } from '../../engine';
import { BAR_COLOR, label, node, type LayoutProps } from '../../ui';

/* UI parts for the start screen. Their pictures are in a small bundle of their own, which loads first. */

export const bootNode = (
  name: string,
  picture: 'button_amber' | 'card' | 'fill' | 'track',
  layout: LayoutProps,
  children: readonly NodeSpec[] = [],
  components: readonly ComponentSpec[] = [],
): NodeSpec =>
  node(name, layout, children, [
    component(Sprite, { keepsSize: true, picture: `img/start/start_${picture}` }),
    ...components,
  ]);

export const bootButton = (name: string, text: string, layout: LayoutProps): NodeSpec =>
  bootNode(name, 'button_amber', { h: 88, ...layout }, [label('lbl', text, { style: 'outlined', size: 34, y: 5 })]);

/** Returns a standard UI part that takes its picture from the start screen's bundle. */
export const withBootPicture = (piece: NodeSpec, picture: 'button_amber'): NodeSpec => ({
  ...piece,
  components: [component(Sprite, { keepsSize: true, picture: `img/start/start_${picture}` })],
});

/** `glint` is drawn on the filled part. */
export const bootBar = (name: string, layout: LayoutProps = {}, glint: readonly NodeSpec[] = []): NodeSpec =>
  bootNode(
    name,
    'track',
    { w: 540, h: 34, ...layout },
    [bootNode('img_fill', 'fill', { w: 534, h: 28, color: BAR_COLOR.exp }, glint)],
    [component(ProgressBar, { progress: 0 })],
  );
