/*
 * Puts the functions that launch apps and switch workspaces into the shared launchState, and sets
 * vq.launch, all on import. Code that holds launchState can call them without importing this
 * folder.
 */
import { vq } from '#core/root';
import { launchState } from '#kit/layouts/launchState';
import { appClickHandler } from './appClick';
import { launchDescribed } from './launchDescribed';
import { launchService } from './launchService';
import { doAppSelection, timeGridLoad } from './recordSteps';
import { timeContextAppLoad } from './serviceSteps';
import './validity';
import { displayAppInAWindow, displayFormInAWindow } from './windows';
import {
  doTimeoutForWsLoad,
  goToWorkspace,
  timeLayoutLoad,
  timeLayoutSwitch,
} from './workspaceSteps';

// Fills the existing object, so references to it taken earlier see the functions too.
Object.assign(launchState, {
  appClickHandler,
  launchService,
  goToWorkspace,
  doTimeoutForWsLoad,
  timeLayoutLoad,
  timeLayoutSwitch,
  timeGridLoad,
  doAppSelection,
  timeContextAppLoad,
  displayAppInAWindow,
  displayFormInAWindow,
});
vq.launch = launchDescribed;
