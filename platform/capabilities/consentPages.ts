import { htmlPage } from '../htmlPage.ts';

const plain = (text: string) => text.replace(/[^\w ]/g, '');

/** What a provider asks somebody who is signed in there. */
export const consentPage = (target: string) =>
  htmlPage(
    'Allow access?',
    `<h1>Allow access?</h1>
  <p>Kovalo asks for your account “${plain(target.replaceAll('_', ' '))}”.</p>
  <script>document.write(\`<a href="\${location.pathname}/allow">Allow</a><a href="\${location.pathname}/cancel">Cancel</a>\`)</script>`,
  );

/** Where the provider sends people back to. It tells whoever waits, in every way that there is. */
export const returnPage = (report: { teamId: number; ok: boolean; target: string }) =>
  htmlPage(
    'Back to Kovalo',
    `<p>You can close this window.</p>
  <script>
    const report = ${JSON.stringify({ type: 'kovalo:oauth-done', ...report }).replaceAll('<', '\\u003c')};
    opener?.postMessage(report, location.origin);
    localStorage.setItem('kovalo:oauth-done', JSON.stringify({ data: report, at: Date.now() }));
    new BroadcastChannel('kovalo:oauth').postMessage(report);
    close();
  </script>`,
  );
