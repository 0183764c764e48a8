import { leaving } from '#core/leaving/leaving';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { digestOf } from '#core/values/digest';
import { isLatestSignOn } from '../signOn/signOnAnswer';
import { metadataLayer } from './metadataLayer';

/**
 * The device's metadata is that of one user, and the sync only brings what has changed since. So
 * the metadata has to go when another user signs on. Its owner is stored with it, as digests,
 * because the records outlive the logout and must not name anybody.
 */
const recordType = 'METADATA_OWNER';

type Mark = 'NAME' | 'ID';

const readMark = (mark: Mark) =>
  new Promise<string>((resolve) => needs.metadata.getMetaData(recordType, mark, resolve));

function storeMark(mark: Mark, value: string, done: (isDone: boolean) => void = () => {}): void {
  const record = { id: mark, value, serverdatetime: 'none' };
  needs.metadata.storeMetaData(recordType, record, done, undefined, 'N');
}

/**
 * Deletes the metadata of a user with another name. The device's store works in the order of the
 * calls, so whatever is read or stored from now on belongs to the present user.
 */
export async function claimMetadata(): Promise<void> {
  const name = metadataLayer.preferences.getLoggedInUserName();
  if (!name) return;
  const owner = digestOf(name);
  if ((await readMark('NAME')) === owner) return;
  needs.metadata.removeAll((isDone) => {
    if (isDone) storeMark('NAME', owner);
  });
}

/**
 * Two users may have the same name. Their ids come too late for the start, so if they differ, the
 * app starts again without the metadata. If another user has signed on in another window meanwhile,
 * the metadata is theirs, and this window leaves it alone.
 */
export async function confirmOwner(): Promise<void> {
  const { userId } = vq.userDetails ?? {};
  if (!userId) return;
  const [stored, owner] = [await readMark('ID'), digestOf(userId)];
  if (!isLatestSignOn()) return;
  if (!stored) storeMark('ID', owner);
  else if (stored !== owner) {
    storeMark('NAME', 'nobody', (isDone) => {
      // The user may have filled in a form by now.
      if (isDone) leaving.renew();
    });
  }
}
