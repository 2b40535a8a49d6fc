/** A plain page of somebody else's, such as a provider that asks for consent. */
export const htmlPage = (title: string, content: string) => `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>${title}</title>
  <style>
    body { margin: 3rem auto; max-width: 22rem; padding: 0 1rem; font: 1rem/1.5 system-ui; }
    a, button { display: inline-block; margin-right: 1rem; padding: 0.5rem 1.25rem; border: 1px solid; border-radius: 2rem; background: none; font: inherit; }
  </style>
  ${content}
</html>`;
