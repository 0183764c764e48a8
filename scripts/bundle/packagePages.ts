import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';

const isPage = (file: string) => /\.(html|jsp)$/.test(file);

const scriptToInsert = /(?<=<script)\ssrc="(\w+\.js)">/g;

/**
 * Returns the text of each page by its name. A page names the files of its own build, so it always gets those, even if
 * the browser has kept it from an earlier day. A script beside it becomes a part of the page.
 */
export function packagePages(folder: string, files: Map<string, string>): Map<string, string> {
  const read = (file: string) => readFileSync(path.join(folder, file), 'utf8');
  const textOf = (file: string) =>
    read(file)
      .replace(scriptToInsert, (_, script) => `>\n${read(script)}`)
      .replace(/\b(?:js|styles)\/\w+\.(?:js|css)\b/g, (address) => files.get(address) ?? address);
  return new Map(
    readdirSync(folder)
      .filter(isPage)
      .map((file) => [file, textOf(file)]),
  );
}
