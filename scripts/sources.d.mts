import type { ParseResult } from 'vite';

/** Holds the syntax trees of source files by path. */
export type Sources = Map<string, ParseResult['program']>;

/** Returns a map from path to syntax tree, for pairs of path and text. */
export function parseSources(texts: [file: string, text: string][]): Sources;
