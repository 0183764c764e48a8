import { plainColumn, plainList } from '../../builders/plainList';
import { layout, workspace } from '../../builders/workspaces';

const columns = (lastDay: string) => [
  plainColumn('CLAIM_NO'),
  plainColumn('CLAIM_REASON'),
  plainColumn('AMT', 'AMT', 'float'),
  plainColumn('CLAIM_DAY', lastDay, 'date'),
];

type Claim = [number: string, reason: string, amount: string, day: string];

/** Builds a list of what the seller asks carriers to pay for. */
const claims = (id: string, lastDay: string, records: Claim[]) =>
  plainList(
    `${id}_APP`,
    columns(lastDay),
    records.map(([CLAIM_NO, CLAIM_REASON, AMT, CLAIM_DAY]) => ({
      CLAIM_NO,
      CLAIM_REASON,
      AMT,
      CLAIM_DAY,
    })),
    { VIEW_DISPLAY_NM: `LBL_${id}` },
  );

const open = claims('OPEN_CLAIMS', 'CLAIM_SENT', [
  ['CL-107', 'Two chairs broken on the way', '5000', '21/11/2026'],
  ['CL-106', 'A parcel of lamps is lost', '3990', '18/11/2026'],
  ['CL-104', 'Paper was wet', '1310', '09/11/2026'],
]);

const closed = claims('CLOSED_CLAIMS', 'CLAIM_SETTLED', [
  ['CL-105', 'A printer came ten days late', '900', '16/11/2026'],
  ['CL-103', 'A fan without its box', '1450', '02/11/2026'],
]);

export const claimLists = [open, closed];

/** This workspace shows its layouts as tabs. */
export const claimsWorkspace = workspace(
  'CLAIMS_WS',
  [layout('OPEN_CLAIMS', [open]), layout('CLOSED_CLAIMS', [closed])],
  { WORKSPACE_LAYOUT: 'TAB' },
);
