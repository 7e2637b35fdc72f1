/** APIs that the oldest browsers named in the README lack. */
export const missingApis: Record<string, string> = {
  Array: 'fromAsync',
  'ArrayBuffer.prototype': 'detached maxByteLength resizable resize transfer transferToFixedLength',
  Error: 'captureStackTrace isError stackTraceLimit',
  Intl: 'DurationFormat Segmenter',
  'Iterator.prototype': 'drop every filter find flatMap forEach includes join map reduce some take toArray',
  JSON: 'isRawJSON rawJSON',
  Map: 'groupBy',
  'Map.prototype': 'getOrInsert getOrInsertComputed',
  Math: 'f16round sumPrecise',
  Object: 'groupBy',
  Promise: 'try withResolvers',
  RegExp: 'escape',
  'RegExp.prototype': 'unicodeSets',
  'Set.prototype': 'difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union',
  'String.prototype': 'isWellFormed toWellFormed',
  Symbol: 'asyncDispose dispose',
  Uint8Array: 'fromBase64 fromHex',
  'Uint8Array.prototype': 'setFromBase64 setFromHex toBase64 toHex',
  'WeakMap.prototype': 'getOrInsert getOrInsertComputed',
  AbortSignal: 'any',
  'AudioContext.prototype': 'outputLatency setSinkId sinkId',
  'Blob.prototype': 'bytes',
  'CanvasRenderingContext2D.prototype':
    'filter fontKerning fontStretch fontVariantCaps getContextAttributes imageSmoothingQuality isContextLost letterSpacing reset textRendering wordSpacing',
  'Document.prototype': 'caretPositionFromPoint startViewTransition',
  'Element.prototype': 'checkVisibility computedStyleMap getHTML moveBefore setHTMLUnsafe',
  'FontFace.prototype': 'ascentOverride descentOverride lineGapOverride sizeAdjust',
  'HTMLElement.prototype': 'hidePopover popover showPopover togglePopover',
  'HTMLMediaElement.prototype': 'captureStream preservesPitch setSinkId',
  'HTMLVideoElement.prototype': 'cancelVideoFrameCallback requestVideoFrameCallback',
  'Navigator.prototype':
    'canShare connection deviceMemory getBattery gpu scheduling share userActivation userAgentData vibrate virtualKeyboard wakeLock',
  'Performance.prototype': 'eventCounts measureUserAgentSpecificMemory memory',
  'PointerEvent.prototype': 'altitudeAngle azimuthAngle getCoalescedEvents getPredictedEvents',
  'ReadableStream.prototype': 'values',
  'ResizeObserverEntry.prototype': 'devicePixelContentBoxSize',
  Response: 'json',
  'Response.prototype': 'bytes',
  'TextMetrics.prototype':
    'alphabeticBaseline fontBoundingBoxAscent fontBoundingBoxDescent hangingBaseline ideographicBaseline',
  URL: 'canParse parse',
  'URLSearchParams.prototype': 'size',
  'WebGL2RenderingContext.prototype':
    'drawingBufferColorSpace drawingBufferFormat drawingBufferStorage unpackColorSpace',
  globalThis:
    'AsyncDisposableStack DisposableStack Float16Array Iterator SuppressedError cancelIdleCallback cookieStore fetchLater navigation requestIdleCallback scheduler',
};

/** Runs in the page before its own scripts. */
export function removeApis(parts: Record<string, string>): void {
  // The table comes in as an argument and the body uses only globals, because a function that is
  // sent to a page cannot reach the variables of its module. The rows are handled in the order in
  // which they are written. The row for globalThis has to stay last: it deletes Iterator itself,
  // after which `Iterator.prototype` could no longer be found.
  for (const [place, names] of Object.entries(parts)) {
    // Follows the path from the global object: `Map.prototype` leads to Map and then to its
    // prototype. The path `globalThis` leads back to the global object, so its names are global
    // variables. If a part is missing in this browser, the rest of the path gives undefined
    // instead of an error.
    const owner = place
      .split('.')
      .reduce((from, name) => from?.[name] as never, globalThis as never as Record<string, unknown>);
    // Deletes only what the owner itself holds, so a method has to be listed under the prototype
    // that defines it, not under one that inherits it. Deleting a name that does not exist has no
    // effect, and a place that was not found is skipped.
    for (const name of names.split(' ')) if (owner) delete owner[name];
  }
}
