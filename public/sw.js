// Gives failed page loads an offline page. It stores no response, so nothing private ever reaches a cache.
const SW_VERSION = 'kovalo-pwa-v1';
/**
 * Compared as plain prefixes of the path: '/admin' covers '/admin/users' and '/administrator'
 * alike. Page loads under them go to the network without the offline page.
 */
const UNTOUCHED = ['/api/', '/socket.io/', '/uploads/', '/downloads/', '/admin', '/chat-session-bridge'];

/**
 * Styles and script stand inline, since the page is shown when the network can't deliver further
 * files.
 */
const OFFLINE_PAGE = `<!doctype html>
<html lang="en">
  <head>
    <meta charset="UTF-8">
    <meta name="viewport" content="width=device-width, initial-scale=1.0">
    <title>Kovalo Offline</title>
    <style>
      body {
        display: grid;
        place-content: center;
        justify-items: center;
        box-sizing: border-box;
        min-height: 100vh;
        margin: 0;
        padding: 24px;
        background: #f8f9fc;
        color: #202634;
        font: 16px/1.6 system-ui, sans-serif;
        text-align: center;
      }
      h1 { margin: 0; font-size: 22px }
      p { margin: 12px 0 24px }
      button {
        min-height: 48px;
        padding: 0 24px;
        border: 0;
        border-radius: 24px;
        background: #6B5BFF;
        color: #fff;
        font: inherit;
        font-weight: 600;
        cursor: pointer;
      }
    </style>
  </head>
  <body>
    <h1>Offline / 网络已断开</h1>
    <p>Please reconnect to continue chatting with Weni.<br>请检查网络连接后重试。</p>
    <button type="button" onclick="location.reload()">Retry / 重试</button>
  </body>
</html>`;

/**
 * Makes a new Response at each call, because a body can be read only once.
 */
const offlinePage = () =>
  new Response(OFFLINE_PAGE, { status: 503, headers: { 'Content-Type': 'text/html; charset=utf-8' } });

/**
 * Opens the cache of the current version, deletes those under other names, then takes over pages
 * that are already open. A new SW_VERSION thus clears out the former cache.
 */
async function activate() {
  await caches.open(SW_VERSION);
  const names = await caches.keys();
  await Promise.all(names.filter((name) => name !== SW_VERSION).map((name) => caches.delete(name)));
  await self.clients.claim();
}

// What a page sends when it closes would be lost on its way through here: the API goes past, where browsers can.
const apiGoesPast = { condition: { urlPattern: { pathname: '/api/*' } }, source: 'network' };

self.addEventListener('install', (event) => {
  self.skipWaiting();
  // Optional call: browsers without static routing skip it, and their API requests reach the fetch
  // listener, which leaves them alone.
  event.addRoutes?.(apiGoesPast);
});
self.addEventListener('activate', (event) => event.waitUntil(activate()));
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  // Returning without respondWith hands the request back to the browser.
  if (request.method !== 'GET' || request.mode !== 'navigate') return;
  if (origin !== self.location.origin || UNTOUCHED.some((start) => pathname.startsWith(start))) return;
  // Only a fetch that fails outright brings the offline page; an error response from the server,
  // such as a 500, is passed on as it is.
  event.respondWith(fetch(request).catch(offlinePage));
});
