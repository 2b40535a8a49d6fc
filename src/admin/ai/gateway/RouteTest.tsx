/*
 * Shows how a test of a capability went: the outcome first, then whatever the result holds of a
 * reply, the attempts, a file and search hits. Each part is optional and is left out when it is
 * missing, so one component serves the different capabilities.
 */
import { webAddress } from '../../../core/links';
import { recordsIn } from '../../../core/records';
import { type CapabilityTestResult, outcomeOf } from './texts';

export function RouteTest({ result }: { result: CapabilityTestResult }) {
  // Token numbers fall back to "?" only when they are missing; a real 0 is shown as 0. An attempt
  // without a model reads 默认, and a hit without a title shows its address.
  const { ok, reply, usage, attempts, results } = result;
  return (
    <div className="flex flex-col items-start gap-2 rounded-2xl bg-kv-soft px-4 py-3 text-sm break-words">
      <p className={ok ? 'text-kv-ok' : 'text-kv-err'}>{outcomeOf(result)}</p>
      {reply && (
        <p className="whitespace-pre-wrap">
          模型回复：{reply}
          {usage && `（输入 ${usage.inputTokens ?? '?'} / 输出 ${usage.outputTokens ?? '?'} token）`}
        </p>
      )}
      {attempts && (
        <p className="text-[13px] text-kv-muted">
          {recordsIn<NonNullable<typeof attempts>[number]>(attempts)
            .map(({ provider, model, outcome }) => `${provider}/${model || '默认'}: ${outcome}`)
            .join('；')}
        </p>
      )}
      <Media file={result.file} />
      {results && (
        <ul className="list-disc pl-5">
          {recordsIn<NonNullable<typeof results>[number]>(results).map(({ url, title }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a result never changes
            <li key={index}>
              <Hit url={url} title={title || url} />
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

/** The page was found by somebody else's search: only an address of the web becomes a link. */
function Hit({ url, title }: { url: string | undefined; title: string | undefined }) {
  const address = webAddress(url);
  // A hit whose address is refused still stays in the list, as plain text.
  if (!address) return title;
  return (
    <a href={address} target="_blank" rel="noreferrer" className="underline underline-offset-4">
      {title}
    </a>
  );
}

/**
 * The defaults cover a missing file as well as missing fields: the type is then empty, matches
 * neither prefix, and nothing is drawn.
 */
function Media({ file: { mimeType = '', base64 = '' } = {} }: Pick<CapabilityTestResult, 'file'>) {
  // Holds the whole file in the address, as in "data:image/png;base64,…", so no further request is
  // needed to show it.
  const address = `data:${mimeType};base64,${base64}`;
  if (mimeType.startsWith('image/'))
    return <img src={address} alt="测试结果" className="max-w-60 rounded-xl" />;
  if (!mimeType.startsWith('audio/')) return null;
  // biome-ignore lint/a11y/useMediaCaption: a test says nothing that has to be read
  return <audio src={address} controls className="max-w-full" />;
}
