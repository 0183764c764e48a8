import { vq } from '#core/root';
import { createFacade } from '../facade';
import { publishedState } from '../publishedState';

const state = publishedState('network', 'ACTIVE');

/** Reports whether the phone has a connection. Without a handler the app behaves as online. */
export const network = { ...createFacade('network', {}, state.stateChanged), ...state };

vq.env.network = network;
