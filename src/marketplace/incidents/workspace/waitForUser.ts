import { appDetailsSettled } from '#device/startUp/detailsRequest';

// The choices above the list and its request depend on who the user is. After a start on this workspace
// the server may still have to say so. A workspace opens when its module has run, so this holds it back.
await appDetailsSettled();
