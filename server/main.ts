import { variationNames } from './core/transport/variations';
import { startSampleServer } from './sampleServer';
import { touch1, users } from './users';

const port = Number(process.env.PORT || 8080);
const encryption = process.env.ENCRYPT_SERVER_CALL === 'Y';
/** With these, the server's answers vary as those of real servers do, and come late and out of order. */
const { UNTIDY, LATE } = process.env;
const touchUser = touch1(process.env.TOUCH_LAYOUT || undefined);

try {
  const { url } = await startSampleServer({
    port,
    encryption,
    ...(UNTIDY && { untidy: variationNames(UNTIDY) }),
    ...(LATE && { lateness: Number(LATE) }),
    users: [touchUser],
    log: console.log,
  });
  console.log(`Sample marketplace ready: open ${url} and sign on as ${users[0].name}`);
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${port} is in use. Choose another one: PORT=${port + 1} npm start`);
  process.exitCode = 1;
}
