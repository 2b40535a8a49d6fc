const page = (title: string, content: string) => `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>${title}</title>
  <style>
    body { margin: 3rem auto; max-width: 22rem; padding: 0 1rem; font: 1rem/1.5 system-ui; }
    a { display: inline-block; margin-right: 1rem; padding: 0.5rem 1.25rem; border: 1px solid; border-radius: 2rem; }
  </style>
  ${content}
</html>`;

const plain = (text: string) => text.replace(/[^\w ]/g, '');

/** What a provider asks somebody who is signed in there. */
export const consentPage = (target: string) =>
  page(
    'Allow access?',
    `<h1>Allow access?</h1>
  <p>Kovalo asks for your account “${plain(target.replaceAll('_', ' '))}”.</p>
  <script>document.write(\`<a href="\${location.pathname}/allow">Allow</a><a href="\${location.pathname}/cancel">Cancel</a>\`)</script>`,
  );

/** Where the provider sends people back to. It tells whoever waits, in every way that there is. */
export const returnPage = (report: { teamId: number; ok: boolean; target: string }) =>
  page(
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
