import type { RequestParams } from '#core/server/requestConfig';

/** Says what the administrator has chosen above the lists. */
export interface ListChoice {
  /** Is a version of the incidents, or stands for those that the user has raised. */
  version?: string;
  officerId?: string;
}

export const raisedByMe = 'RAISED_BY_ME';

/** Only this list can show what the user has raised. The others then show all. */
export const ownIncidentsList = 'ADMIN_INCIDENT_APP';

/** Returns what an administrators' list asks for. */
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
