const sources = ['camera', 'gallery', 'files'] as const;

/** Where the phone takes a picture or file from. */
export type MediaSource = (typeof sources)[number];

const isSource = (word: string): word is MediaSource =>
  (sources as readonly string[]).includes(word);

const byPlatform: Record<string, readonly MediaSource[]> = {
  Android: sources,
  iOS: ['camera', 'gallery'],
};

/**
 * Returns which of the wanted sources a platform offers. If none are named, it returns the usual
 * ones in their own order.
 */
export function mediaSources(
  platform: string | undefined,
  wanted: string[],
  usual: string[],
): MediaSource[] {
  const offered = byPlatform[platform ?? ''] ?? [];
  return wanted.length > 0
    ? offered.filter((source) => wanted.includes(source))
    : usual.filter(isSource).filter((source) => offered.includes(source));
}
