import { publish } from '#core/registries/publish';
import { decode } from '#core/values/encoding';
import { type StoreAnswer, storeRequests } from '#kit/designer/appStore';
import { type RequestOptions, request } from '../../toolkit/requests/request';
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

const send = <Content extends StoreAnswer>(
  options: Pick<RequestOptions, 'params' | 'mustHave' | 'isChange' | 'sentForms'>,
  handler: Handler<Content>,
  scope: unknown,
): number =>
  request({
    ...options,
    success: ({ responseText }) => handler.call(scope, decode(responseText) as Content),
  });

/** Sends the requests of the store. Each returns the number of its request. */
export const AjaxRepo = {
  getAppstoreMetadata: ({ dataModel }: Config, handler: Handler<StoreContent>, scope: unknown) =>
    send(
      { params: storeRequests.catalogue(dataModel.getWorkspaceId()), mustHave: 'content' },
      handler,
      scope,
    ),

  save: (
    workspace: object | undefined,
    handler: Handler<SaveAnswer>,
    scope: unknown,
    sentForms?: object[],
  ) => send({ params: storeRequests.save(workspace), isChange: true, sentForms }, handler, scope),

  remove: ({ dataModel }: Config, handler: Handler<StoreAnswer>, scope: unknown) =>
    send(
      // The question has closed, and the user goes on with the form below it.
      { params: storeRequests.delete(dataModel.getWorkspaceId()), isChange: true, sentForms: [] },
      handler,
      scope,
    ),
};

publish('varnel.appstore.AjaxRepo', AjaxRepo);
