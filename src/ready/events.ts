// Events without listeners so far.
declare module '../core/events' {
  interface AppEvents {
    ChapterPlayEnd: [chapterId: number, checkpointId: number, section: number, hasMoved: boolean];
    FeatureDetailHide: [featureId: number];
    FeatureUnlockGuideStart: [featureId: number];
    FeatureUnlockGuideFinish: [featureId: number];
    FirstDrama: [];
    GuideModuleStart: [moduleId: number, step: number];
    GuideModuleFinish: [moduleId: number, step: number];
  }
}

/**
 * Without an import or export this wouldn't be a module, and the block above couldn't extend the
 * existing `AppEvents`.
 */
export {};
