import { appDetailsSettled } from '#device/startUp/detailsRequest';

// A workspace shows and loads what is meant for the user, so it has to know who that is. Right after the start the
// server may not have answered yet. A workspace opens when its module has run, so this delays it.
await appDetailsSettled();
