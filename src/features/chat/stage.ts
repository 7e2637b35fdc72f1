import { clip, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';

const height = 580;

interface StageOptions {
  /** The land behind, and how far it is moved up. */
  view: string;
  viewTop: number;
  size: [number, number];
  centerX?: number;
  frame?: number;
}

/** Whoever a card is about, in a frame of gold above the paper. */
export const stage = ({ view, viewTop, size, centerX = -136, frame = 5 }: StageOptions) => ({
  node_stage: clip(
    {
      img_view: picture(view, { centerX: 0, top: viewTop }),
      img_light: halo({ size: 640, centerX, top: -20 }),
      img_figure: picture('', { size, centerX, top: 24 }),
    },
    { left: 4, right: 4, top: -height, height: height + 40, z: -2, shape: { radius: 16 } },
  ),
  img_card: skin(`cardFrame-${frame}`, { left: 0, right: 0, top: -height - 4, height: height + 60, z: -1 }),
});

/** The paper hangs below it. */
export const belowStage = { centerY: -height / 2, width: 688 };
/** What stands in the scene, so far from its upper edge. */
export const onStage = (top: number) => ({ top: top - height });
