import { deviceTime } from '#core/dates/deviceTime';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { ajax } from '#core/server/ajax';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { encode } from '#core/values/encoding';
import { isEmpty, isFunction } from '#core/values/kinds';
import { loadRecord } from '../cache/recordLoader';
import { preferences } from './preferences';

export interface TypeRequest {
  PREFERENCE_TYPES: string[];
}

/** The server's answer, or a change of it: one value for each type of preference. */
type TypedPreferences = Record<string, unknown>;

interface State {
  /** "INACTIVE" if the answer comes from the device. */
  NetworkState: 'ACTIVE' | 'INACTIVE';
}

type Handler = (answer: unknown, state: State) => void;

export interface PreferenceUpdate {
  PREFERENCES: TypedPreferences;
  /** With "Y", the change lasts only for the session. */
  temporaryInd?: string;
}

const getUserPref = 'GET_USER_PREF';

const switchedTypes = [
  ...['AMOUNT', 'DATEFORMAT', 'TIMEZONE', 'LANGUAGE'],
  ...['FONTSIZE', 'THEME', 'USER_ROLE', 'TIMEFORMAT'],
];
const refreshedTypes = [
  ...['AMOUNT', 'LANGUAGE', 'THEME', 'DATEFORMAT'],
  ...['FONTSIZE', 'TIMEZONE', 'USER_ROLE', 'TIMEFORMAT'],
];

const parametersOf = (action: string, preference: object) => ({
  INPUT_ACTION: action,
  PAGE_CODE_TYPE: 'USER_PREF_CODE',
  PRODUCT_NAME: 'VARNEL',
  INPUT_PRODUCT: 'VARNEL',
  INPUT_SUB_PRODUCT: 'VARNEL',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  PREFERENCE: encode(preference),
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'PREFERENCE',
});

/** Without a network, the last answer is used, whatever types it contains. */
function fetchPreferences(
  types: TypeRequest,
  succeed: (answer: TypedPreferences, state: State) => void,
  fail: Handler,
  showsMask?: boolean,
  showsErrors?: boolean,
): void {
  const failWhenActive = (answer?: unknown) => fail(answer, { NetworkState: 'ACTIVE' });
  loadRecord<TypedPreferences>(
    {
      type: getUserPref,
      id: getUserPref,
      isCacheForOffline: true,
      request: {
        params: parametersOf(getUserPref, types),
        syncMode: showsMask,
        failureMessage: showsErrors,
      },
      serverdatetime: deviceTime(),
      errors: {
        read: 'Error while reading USER_PREF cache',
        store: 'Error while storing USER_PREF  cache',
      },
    },
    (answer, origin) => {
      if (isEmpty(answer)) failWhenActive(answer);
      else succeed(answer, { NetworkState: origin === 'cache' ? 'INACTIVE' : 'ACTIVE' });
    },
    (answer) => {
      // Without an answer, the user has been told, unless there is no network. A second message would cover the first one.
      if (answer !== undefined || needs.networkState !== 'ACTIVE') failWhenActive(answer);
    },
  );
}

const showFailure = (key: string) => showErrorWin(VRB.getFWBundleValue(key));

/**
 * Returns changes in the form that the server needs: the types that have a value, and the values.
 */
function parsePreferences(given: TypedPreferences) {
  const entries = Object.entries(given).filter(([, value]) => !isEmpty(value));
  return {
    PREFERENCE_TYPE: entries.map(([type]) => type),
    PREFERENCE_VALUES: entries.map(([, value]) => value),
  };
}

/** Loads the user's preferences by type, and changes them permanently or for the session. */
export const userPrefModule = {
  initPreferences(
    types: TypeRequest,
    scope: unknown,
    succeed?: Handler | null,
    fail?: Handler | null,
    showsMask?: boolean,
    showsErrors?: boolean,
  ): void {
    fetchPreferences(
      types,
      (answer, state) => {
        if (isFunction(succeed)) succeed.call(scope, answer, state);
      },
      (answer, state) => {
        if (isFunction(fail)) fail.call(scope, answer, state);
        else showFailure('LBL_PREF_INIT_ERR_MESS');
      },
      showsMask,
      showsErrors,
    );
  },

  updatePreferences(
    { PREFERENCES, temporaryInd }: PreferenceUpdate,
    succeed?: Handler | null,
    fail?: Handler | null,
    scope?: unknown,
  ): void {
    const state: State = { NetworkState: 'ACTIVE' };
    ajax({
      params: parametersOf('UPDATE_USER_PREF', {
        ...parsePreferences(PREFERENCES),
        ...(temporaryInd && { temporaryInd }),
      }),
      success: (answer) => succeed?.call(scope, answer, state),
      failure: (answer) => fail?.call(scope, answer, state),
    });
  },

  temporaryPreferences(
    update: PreferenceUpdate,
    succeed?: Handler | null,
    fail?: Handler | null,
    scope?: unknown,
  ): void {
    update.temporaryInd = 'Y';
    userPrefModule.updatePreferences(update, succeed, fail, scope);
  },

  /** Returns false, and changes nothing, if the type or the value is missing. */
  switchPreference(
    type: string,
    value: unknown,
    isTemporary?: boolean,
    succeed?: Handler | null,
    fail?: Handler | null,
    scope?: unknown,
  ): false | undefined {
    if (isEmpty(type) || isEmpty(value)) {
      LOGGER.error('Preference type or value is missing');
      return false;
    }
    const change = ({ HEADER_VALUE: _, ...held }: TypedPreferences) => {
      if (!isTemporary && String(held[type]) === String(value)) {
        showErrorWin(frameworkText('ERR_SAME_ROLE', 'User is currently logged in the same role.'));
        return;
      }
      const send =
        isTemporary === true
          ? userPrefModule.temporaryPreferences
          : userPrefModule.updatePreferences;
      send({ PREFERENCES: { ...held, [type]: value } }, succeed, fail, scope);
    };
    const refuse = () => showFailure('LBL_PREF_UPD_ERR_MESS');
    fetchPreferences({ PREFERENCE_TYPES: switchedTypes }, change, refuse, false, false);
    return undefined;
  },
};

/** Updates the stored preferences for the next start without a network. */
export function userPrefLazyChangesListener(): void {
  if (!needs.isHybrid || needs.networkState !== 'ACTIVE') return;
  const ignore = () => {};
  const types = { PREFERENCE_TYPES: refreshedTypes };
  userPrefModule.initPreferences(types, undefined, ignore, ignore, false, false);
}

Object.assign(preferences, userPrefModule);
