import { frameworkText } from '#core/texts/frameworkText';

/** Some bundles have the name of this tool under another key. */
const otherKeys: Record<string, string> = { TOOLTIP_RTF: 'TOOL_TIPS_RTF' };

/** Returns the name of a tool. */
export const toolText = (key: string, fallback = ''): string =>
  frameworkText(key) || frameworkText(otherKeys[key] ?? '', fallback);
