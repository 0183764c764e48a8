import { readFileSync } from 'node:fs';
import type { SampleServer } from '#server/sampleServer';

/** Gives the app its settings file with other values for these tags. */
export function changeSettings(server: SampleServer, changes: Record<string, string>): void {
  const text = Object.entries(changes).reduce(
    (settings, [tag, value]) =>
      settings.replace(new RegExp(`(?<=<${tag}>).*(?=</${tag}>)`), () => value),
    readFileSync('www/Hybrid.xml', 'utf8').replaceAll('http://localhost:8080', server.url),
  );
  server.answer({ path: '/Hybrid.xml' }, { text });
}
