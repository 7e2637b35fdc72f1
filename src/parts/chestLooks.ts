/**
 * Maps two chest sizes to pictures for three states, all from the same atlas.
 */
const frame = (name: string) => `image/vamdo/dailytask/dailytask_2.plist/${name}`;
export const chestLooks = {
  small: { closed: frame('baoxiang1'), ready: frame('box1_open'), empty: frame('baoxiang') },
  large: { closed: frame('baoxiang3'), ready: frame('box2_open'), empty: frame('baoxiang2') },
};
