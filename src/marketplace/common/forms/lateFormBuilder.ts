import { LOGGER } from '#core/log/logger';
import { loadLater } from '#kit/document/page/lateLibraries';

// Server scripts of any workspace build forms, but only after a tap of the user.
loadLater(() =>
  import('../../services/formBuilder/controller').catch((error) =>
    LOGGER.error('The form builder could not be loaded', error),
  ),
);
