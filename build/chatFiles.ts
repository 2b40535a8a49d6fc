import type { Plugin, Rolldown } from 'vite';

type Chunk = Rolldown.OutputChunk;

/**
 * Has the page itself ask for the chat's files where the chat is opened: the program would ask for them only once it
 * runs, and until then the line is idle.
 */
export function chatFiles(): Plugin {
  return {
    name: 'chat-files',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_, { bundle = {} }) {
        const chunks = Object.values(bundle).filter((file): file is Chunk => file.type === 'chunk');
        const withImports = (chunk: Chunk | undefined, found = new Set<string>()): Set<string> => {
          if (!chunk || found.has(chunk.fileName)) return found;
          found.add(chunk.fileName);
          for (const name of chunk.imports) withImports(bundle[name] as Chunk, found);
          return found;
        };
        const start = withImports(chunks.find(({ isEntry }) => isEntry));
        const chat = withImports(
          chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith('/app/chat/TeamChat.tsx')),
        );
        const files = [...chat].filter((name) => !start.has(name)).map((name) => name.replace('assets/', ''));
        const ask = `if (location.pathname.startsWith('/team-chat'))
        for (const file of '${files.join(' ')}'.split(' '))
          document.head.append(
            Object.assign(document.createElement('link'), { rel: 'modulepreload', href: '/assets/' + file }),
          );`;
        return [{ tag: 'script', children: ask, injectTo: 'head' }];
      },
    },
  };
}
