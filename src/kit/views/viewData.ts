/** The records of a view and what the server tells with them. */
export interface ViewData {
  ALL_RECORDS?: unknown[] | '';
  ADDITIONAL_DATA?: Record<string, unknown> | '';
}

export const viewDataIn = (answer: unknown): ViewData =>
  (answer as { response?: { value?: ViewData } } | undefined)?.response?.value ?? {};
