/**
 * Phrase keys for the stages and dates of a contest.
 */
export const contestWords = {
  running: 'activity_72',
  closing: 'activity_73',
  over: 'activity_76',
  dates: 'activity_138',
};
