import { randomUUID } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import path from 'node:path';
import { text } from 'node:stream/consumers';

const port = process.env.PORT ?? 8080;
/** The app's package, as `npm run build` makes it. */
const packageFolder = process.env.WWW ?? 'www';
const ownFolder = import.meta.dirname;

/** The framework of each kind of screens, the device, whether it is the phone's app, and the head of the page. */
const screenKinds = {
  phone: ['jqtbs', 'M', 'true', 'TAB'],
  touch: ['jqm', 'M', 'true', 'CARD'],
  web: ['jqui', 'D', 'false', 'STACK'],
  desktop: ['ext', 'D', 'false', 'TAB'],
};
const [framework, device, isHybrid, head] = screenKinds[process.env.SCREENS ?? 'phone'];

/** Each file of the folder "screens" brings a workspace, with its widgets, forms, actions and texts. */
const screens = await Promise.all(
  readdirSync(path.join(ownFolder, 'screens')).map((file) => import(`./screens/${file}`)),
);
const all = (part) => Object.assign({}, ...screens.map((screen) => screen[part]));
const widgets = all('widgets');
const forms = all('forms');
const containers = all('containers');

// Sessions

/** The names of the users who have signed on and have no session yet, by their codes. */
const codes = new Map();
/** The sessions by their cookies. The token of each proves that a request comes from the app's own pages. */
const sessions = new Map();

const json = (content) => ({ type: 'application/json', body: JSON.stringify(content) });
const page = (body, status = 200) => ({ status, type: 'text/html', body: `<html>${body}</html>` });
const markupOf = (value) => value.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt()};`);

/** Browsers name the site of a page that posts something. */
const isFromOtherSite = ({ headers: { origin, host } }) =>
  origin !== undefined && origin !== `http://${host}`;

const signOn = {
  // A real server also asks for a password.
  'GET /VAVIZU/oauth/doLogin'({ redirect_uri = '', user }, { headers }) {
    if (!redirect_uri.startsWith(`http://${headers.host}/fulfilment/sdauth?`))
      return page('This is not an address of the app.', 400);
    if (!user)
      return page(`<form><input type="hidden" name="redirect_uri" value="${markupOf(redirect_uri)}">
        <label>Name <input name="user" required></label> <button>Sign on</button></form>`);
    const code = randomUUID();
    codes.set(code, user);
    return { status: 303, headers: { Location: `${redirect_uri}&code=${code}` } };
  },
  // The app reads the variable, and posts the code to the same address for its session.
  'GET /fulfilment/sdauth'({ code }) {
    if (!codes.has(code)) return page('Please sign on again.', 400);
    const result = { isHybrid: 'H', authCode: code, response: [{ STATUS: 'SUCCESS' }] };
    return page(`<script>var obj = ${JSON.stringify(result)};</script>`);
  },
  'POST /fulfilment/sdauth'({ code }, request) {
    // With the code of somebody else, another site would have the user work in that name.
    if (isFromOtherSite(request)) return { status: 403 };
    const user = codes.get(code);
    if (!codes.delete(code)) return { status: 401 };
    const id = randomUUID();
    sessions.set(id, { id, user, token: randomUUID() });
    return { headers: { 'Set-Cookie': `SESSION=${id}; Path=/; HttpOnly; SameSite=Lax` } };
  },
  'POST /fulfilment/LoginServlet'({ _asywnmb }, _, session) {
    if (!session || _asywnmb !== session.token) return json({ logout: 'session_timedout' });
    sessions.delete(session.id);
    return json({ logout: 'success' });
  },
  'GET /fulfilment/SESSION_EXPIRE.jsp': () =>
    page('Your session has ended. <a href="/index.html">Sign on again</a>'),
};

// The scripts of the start

/** The file of each module: those of the package, and your own. */
const modules = Object.fromEntries([
  ...moduleFiles(path.join(packageFolder, 'fulfilment/module'), 'fulfilment/module'),
  ...moduleFiles(path.join(ownFolder, 'scripts'), 'scripts'),
]);

function moduleFiles(folder, address) {
  const files = readdirSync(folder).filter((file) => file.endsWith('.js'));
  return files.map((file) => [path.basename(file, '.js'), { URL: `${address}/${file}` }]);
}
for (const [id, DPNDS] of Object.entries(all('dependencies'))) modules[id].DPNDS = DPNDS;

/** Writes one call for each operation. */
const calls = (owner, values) =>
  Object.entries(values)
    .map(([name, value]) => `${owner}.${name}(${JSON.stringify(value)});\n`)
    .join('');

/** The tab of each workspace has a class with the workspace's id. */
const hiddenTabs = screens
  .filter(({ hasTab }) => hasTab === false)
  .map(({ workspace }) => `.${workspace.WORKSPACE_ID}_tabItem { display: none }`);

/** Runs in the app, and sends what it logs as errors. */
function passErrorsOn(token) {
  const log = vq.Console.error;
  let left = 20;
  vq.Console.error = (...values) => {
    log(...values);
    const error = values.map(String).join(' ').slice(0, 2000);
    const fields = new URLSearchParams({ _asywnmb: token, error });
    if (left-- > 0) navigator.sendBeacon('/fulfilment/errors', fields);
  };
}

const startScripts = {
  PREFERENCES: ({ user, token }) =>
    `(${passErrorsOn})('${token}');\n` +
    calls('vq.systempreferences', {
      setFramework: framework,
      setDevice: device,
      setHybrid: isHybrid,
      setCSRFUniqueId: token,
      setAjaxRequestTimeOutPeriod: 60_000,
      setIdleSessionTimeoutInSeconds: 900_000,
    }) +
    calls('vq.preferences', {
      setApplicaionLayout: head,
      setLoggedInUserName: user,
      setActionButtonOrder: 'PN',
      // Without this, charts group digits in pairs, as in India.
      setAmountFormatJson: {
        groupSeparator: ',',
        decimalSeparator: '.',
        groupSize: '3',
        leadingGroupSize: '3',
      },
      setloginServletPath: '/LoginServlet',
      setpictureUploadServletPath: '/PictureServlet',
      setTemplatesPath: `VAVAVUrezivudu/UITemplates/${framework}`,
      setIMPL_TEMPLATE_PATH: 'templates',
      setLoadCompiledTemplate: true,
    }),
  INIT: () =>
    `document.head.insertAdjacentHTML('beforeend', '<style>${hiddenTabs.join('')}</style>');\n` +
    calls('vq', {
      'workspace.metadata.setDevice': device,
      'workspace.metadata.setApplicationNodeStr': {
        WORKSPACES: screens.map((one) => one.workspace),
      },
      'metadata.jsfilesLoader.setJsFilesLoaderMetadata': modules,
      'entitlement.setEntitlementMetadata': [
        { PRODUCT: 'VUSER', SUBPROD: 'VUSER', FUNCTION: 'VSBLTY' },
      ],
    }),
  JSRBL: () =>
    `${readFileSync(path.join(ownFolder, 'texts.js'), 'utf8')}
    VRB.appendBundle(VRB.getFWBundleKey(), { LBL_COPYRIGHTS: 'Lamps and Chairs Ltd.' });
    VRB.addBundle('shop', ${JSON.stringify(all('texts'))});`,
};

// Everything else

const value = (content) => ({ response: { value: content } });

const records = (values, contentOf) =>
  Object.entries(values).map(([id, one]) => ({ id, value: contentOf(one, id) }));

/** Devices keep this, and ask for it only once. So the server sends all of it again after each of its own starts. */
const allMetadata = [
  ...Object.entries(widgets).map(([id, { metadata }]) => ({
    type: metadata.MULTI_WIDGET_MD ? 'MULTI_WIDGET' : 'WIDGET',
    data: [{ id, value: metadata }],
  })),
  { type: 'FORM', data: records(forms, (form, id) => [{ f1: id, ...form }]) },
  { type: 'FORM_CONTAINER', data: records(containers, (one, id) => ({ [id]: one })) },
];
const startTime = new Date().toISOString();

/** What users have changed, by their names. */
const preferences = new Map();

/** The field `INPUT_ACTION` says what the app asks for. */
const actions = {
  APP_DETAILS: (_, { user }) => ({ JSON_MAP: { userDetails: { firstName: user, userId: user } } }),
  ACTIVE_TOKEN: () => ({}),
  GET_USER_PREF: (_, { user }) => ({ LANGUAGE: 'en_US', ...preferences.get(user) }),
  UPDATE_USER_PREF({ PREFERENCE }, { user }) {
    const { PREFERENCE_TYPE, PREFERENCE_VALUES } = JSON.parse(PREFERENCE);
    const changes = PREFERENCE_TYPE.map((type, index) => [type, PREFERENCE_VALUES[index]]);
    preferences.set(user, { ...preferences.get(user), ...Object.fromEntries(changes) });
    return {};
  },
  SYNC_METADATA: ({ SYNC_TIME }) =>
    value({ METADATA: SYNC_TIME === startTime ? [] : allMetadata, SYNC_TIME: startTime }),
  INIT_HEADER_ACTION: ({ WIDGET_ID }) => value(widgets[WIDGET_ID].metadata),
  INIT_MULTI_HEADER_ACTION: ({ WIDGET_ID }) => value(widgets[WIDGET_ID].metadata),
  INIT_DATA_ACTION: (fields) => value(widgets[fields.WIDGET_ID].records(fields)),
  INIT_FORM_HEADER_ACTION: ({ FORM_ID }) => value({ HEADER_FORM_METADATA: [forms[FORM_ID]] }),
  GET_FORM_CONTAINER_METADATA: ({ FORM_CONTAINER_ID: id }) =>
    value({ HEADER_FORM_CONTAINER_METADATA: { [id]: containers[id] } }),
  ...all('actions'),
};

function answerAction(fields, session) {
  const answer = actions[fields.INPUT_ACTION];
  if (!answer) console.info(`There is no answer to ${fields.INPUT_ACTION}`);
  try {
    return answer?.(fields, session) ?? {};
  } catch (error) {
    console.error(fields.INPUT_ACTION, error);
    return { JSON_MAP: { response: { FATAL_ERROR: 'Something went wrong on the server.' } } };
  }
}

const picture =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><circle cx="4" cy="4" r="4"/></svg>';

const routes = {
  ...signOn,
  // Without a session, a page in place of the script leads the user back to the sign-on.
  'GET /fulfilment/MetadataServlet': ({ module }, _, session) =>
    session
      ? { type: 'text/javascript', body: startScripts[module]?.(session) }
      : page('Please sign on.'),
  'GET /fulfilment/PictureServlet': () => ({ type: types['.svg'], body: picture }),
  'POST /fulfilment/errors'({ _asywnmb, error }, _, session) {
    if (!session || _asywnmb !== session.token) return { status: 403 };
    console.error(`On the phone of ${session.user}: ${error}`);
    return {};
  },
  'POST /fulfilment/PictureServlet': () =>
    json({ response: { imageData: `data:image/svg+xml,${encodeURIComponent(picture)}` } }),
  'POST /fulfilment/WidgetControllerServlet': (fields, _, session) =>
    json(
      session && fields._asywnmb === session.token
        ? answerAction(fields, session)
        : { Status: 'Session invalid' },
    ),
};

const types = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.jsp': 'text/html',
  '.js': 'text/javascript',
  '.svg': 'image/svg+xml',
};

function file(address) {
  const name = path.normalize(address === '/' ? '/index.html' : address);
  const folder = name.startsWith('/scripts/') ? ownFolder : packageFolder;
  try {
    return { type: types[path.extname(name)], body: readFileSync(path.join(folder, name)) };
  } catch {
    return { status: 404 };
  }
}

async function serve(request, response) {
  const { pathname, searchParams } = new URL(`http://localhost${request.url}`);
  const posted = new URLSearchParams(await text(request));
  const fields = Object.fromEntries([...searchParams, ...posted]);
  const session = sessions.get(/SESSION=([\w-]+)/.exec(request.headers.cookie)?.[1]);
  const route = routes[`${request.method} ${pathname}`];
  const answer = route?.(fields, request, session) ?? file(pathname);
  const { status = 200, type = 'text/plain', headers, body } = answer;
  response.writeHead(status, { 'Content-Type': type, ...headers }).end(body);
}

createServer((request, response) => {
  serve(request, response).catch((error) => {
    console.error(error);
    response.writeHead(500).end();
  });
}).listen(port, function () {
  console.log(`http://localhost:${this.address().port}`);
});
