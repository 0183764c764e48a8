import { appDetailsSettled } from '#device/startUp/detailsRequest';

// What a workspace shows and asks for depends on who the user is. After a start on that workspace the server may
// still have to say so. A workspace opens when its module has run, so this holds it back.
await appDetailsSettled();
