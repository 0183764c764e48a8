import type { RequestParams } from '#core/server/requestConfig';

/** The administrator's choices above the lists. */
export interface ListChoice {
  /** A version of the incidents, or the value for those that the user has raised. */
  version?: string;
  officerId?: string;
}

export const raisedByMe = 'RAISED_BY_ME';

/** Only this list can show the incidents that the user has raised. The others then show all. */
export const ownIncidentsList = 'ADMIN_INCIDENT_APP';

/** Returns the fields that an administrators' list sends. */
export function fieldsFor(
  { version, officerId }: ListChoice,
  userId: string,
  widgetId?: string,
): RequestParams {
  const isOwn = version === raisedByMe;
  return {
    ...(!isOwn && { VERSION: version || '3.0' }),
    ...(isOwn && widgetId === ownIncidentsList && { CREATED_BY: userId }),
    ...(officerId && { DCEO_ID: officerId }),
  };
}
