/*
 * Parses the `.ts` files of three folders together, prints each breach of the layer and globals
 * rules, and exits with 1 if there are any.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { globalFaults } from './globalFaults.mjs';
import { layerFaults } from './layerFaults.mjs';
import { parseSources } from './sources.mjs';

/**
 * Windows gives backslashes, but the rules match prefixes such as `src/kit/`.
 */
const files = ['src', 'server', 'test'].flatMap((folder) =>
  readdirSync(folder, { recursive: true })
    .filter((file) => file.endsWith('.ts'))
    .map((file) => `${folder}/${file.replaceAll('\\', '/')}`),
);

const sources = parseSources(files.map((file) => [file, readFileSync(file, 'utf8')]));
const faults = [...layerFaults(sources), ...globalFaults(sources)];
for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exit(1);
