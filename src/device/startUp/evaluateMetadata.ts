/**
 * Runs a start-up script of the server with the page's own rights. It must come from the configured
 * server, at this or an earlier start. Only this function runs a text as code.
 */
export function evaluateMetadata(script: string): void {
  // biome-ignore lint/security/noGlobalEval: the server sends its metadata as scripts
  // biome-ignore lint/complexity/noCommaOperator: called this way, the script sees the global scope only
  (0, eval)(script);
}
