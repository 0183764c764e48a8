import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { decode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import { type StoreAnswer, storeRequests } from '#kit/designer/appStore';
import { type Answer, request } from '../../toolkit/requests/request';
import type { StoreContent } from '../model/storeContent';

/** The answer of the server when a workspace is saved. */
export interface SaveAnswer extends StoreAnswer {
  response?: { VALIDATION_ERROR?: string[] };
}

/** The workspace that a request is about. */
interface Config {
  dataModel: { getWorkspaceId(): string | undefined };
}

type Handler<Content> = (answer: Content) => void;

/** Reads an answer. One that can't be read counts as a refusal without a reason. */
function read({ responseText }: Answer): StoreAnswer {
  const refusal = { success: false };
  try {
    const answer: unknown = decode(responseText);
    return isObject(answer) ? answer : refusal;
  } catch {
    return refusal;
  }
}

const send = <Content extends StoreAnswer>(
  params: RequestParams,
  handler: Handler<Content>,
  scope: unknown,
): number => request({ params, success: (answer) => handler.call(scope, read(answer) as Content) });

/** Sends the requests of the store. Each returns the number of its request. */
export const AjaxRepo = {
  getAppstoreMetadata: ({ dataModel }: Config, handler: Handler<StoreContent>, scope: unknown) =>
    send(storeRequests.catalogue(dataModel.getWorkspaceId()), handler, scope),

  save: (workspace: object | undefined, handler: Handler<SaveAnswer>, scope: unknown) =>
    send(storeRequests.save(workspace), handler, scope),

  remove: ({ dataModel }: Config, handler: Handler<StoreAnswer>, scope: unknown) =>
    send(storeRequests.delete(dataModel.getWorkspaceId()), handler, scope),
};

publish('varnel.appstore.AjaxRepo', AjaxRepo);
