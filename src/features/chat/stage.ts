import { clip, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';

const height = 580;

interface StageOptions {
  /** The background, and its offset from the top. */
  view: string;
  viewTop: number;
  size: [number, number];
  centerX?: number;
  frame?: number;
}

/** A figure in a golden frame, above the dialog. */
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

/** Places the dialog below the stage. */
export const belowStage = { centerY: -height / 2, width: 688 };
/** Places a node on the stage, at a distance from its upper edge. */
export const onStage = (top: number) => ({ top: top - height });
