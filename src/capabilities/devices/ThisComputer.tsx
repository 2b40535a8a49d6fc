/*
 * Draws the settings of the computer that runs the shell: its authorized folders, built-in
 * browser, name and local agents. `ThisComputer` reads the computer's record and owns two things
 * its parts share, the error line and the `change` action, and hands both down in `part`. A part
 * calls `change` with a piece of work from computerNode; that work stores the shell's answer or
 * reads again, and the query brings the new state back down. Optional methods of the shell decide
 * which controls appear at all.
 */
import { FolderPlus, Globe } from 'lucide-react';
import { useState } from 'react';
import { type Language, textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { ComputerAlias } from './ComputerAlias';
import {
  authorizeFolder,
  type ComputerNode,
  type ComputerPartProps,
  openLocalBrowser,
  removeFolder,
  useComputerRecord,
  useShellAction,
} from './computerNode';
import { type AuthorizedFolder, folderName } from './deviceNodes';
import { LocalAgents } from './LocalAgents';

/** What the assistant may use on the computer that runs this desktop shell. */
export function ThisComputer({ node, language }: { node: ComputerNode; language: Language }) {
  const t = textIn(language);
  // One line for errors from all parts. `useShellAction` clears it as each action starts, so an
  // old message does not outlive the next attempt.
  const [error, report] = useState('');
  // If the shell's identity is not `ok`, the record still arrives, without `identity` and with no
  // folders. The browser and the name then stay hidden, while the folder list shows its empty
  // text.
  const { data, dataUpdatedAt, isError, refetch } = useComputerRecord(node);
  // Folders, name and agent settings share this one action, so while one change is under way
  // `busy` disables the controls of the others too.
  const { run: change, busy } = useShellAction(language, report);
  const part = { node, language, change, busy, report };
  // A control is drawn only if the shell has the method behind it, since older or smaller shells
  // may lack it. The load failure needs `!data`, so a failed later read leaves the known settings
  // in place. `hasFolders` counts as true until the record is read: with no data there is no
  // warning, with zero folders there is one, with one folder none.
  return (
    <>
      <header className="flex flex-wrap items-start gap-x-6 gap-y-4">
        <div className="flex-1 basis-72">
          <h2>{t('This Computer — Authorized Folders for Weni', '本机电脑 — 授权给 Weni 的目录')}</h2>
          <p className="mt-2 text-kv-muted">
            {t(
              'Weni can search and fetch files inside authorized folders, and organize them only after you approve the chat confirmation card. Permanent delete is disabled.',
              'Weni 仅可访问你手动授权的文件夹（查找/传回文件免重复确认；移动、归类或移入回收站必须经你点击聊天审批卡确认，严禁永久删除）。',
            )}
          </p>
        </div>
        {node.pickAndAddFolder && (
          <Button
            size="sm"
            disabled={busy}
            onClick={() =>
              change({
                // Closing the folder picker counts as neither success nor failure:
                // `authorizeFolder` returns before it checks the answer. Otherwise the returned
                // folders replace those in the record, and a new read follows 400 ms later.
                work: () => authorizeFolder(node),
                failure: t('Unable to authorize folder.', '无法授权该目录。'),
              })
            }
          >
            <FolderPlus aria-hidden="true" className="size-4" />
            {t('Authorize folder', '授权文件夹')}
          </Button>
        )}
      </header>
      <InSight>{error && <Notice>{error}</Notice>}</InSight>
      {!data && isError && (
        <LoadFailure onRetry={refetch}>
          {t('Could not read the settings of this computer.', '没能读取本机电脑的设置。')}
        </LoadFailure>
      )}
      {data?.identity && (
        <>
          <LocalBrowser {...part} />
          {node.setLabel && (
            <ComputerAlias {...part} saved={data.identity.deviceLabel ?? ''} readAt={dataUpdatedAt} />
          )}
        </>
      )}
      {data && <Folders {...part} folders={data.folders} />}
      {node.getLocalAgents && <LocalAgents {...part} hasFolders={!data || data.folders.length > 0} />}
    </>
  );
}

/**
 * Leaves `change` and `busy` from its props unused by choice of its own action, so opening the
 * browser and changing folders do not lock each other. Errors still land in the shared line.
 */
function LocalBrowser({ node, language, report }: ComputerPartProps) {
  const t = textIn(language);
  const { run, busy } = useShellAction(language, report);
  const open = () =>
    run({
      // Changes nothing in the computer's record, so unlike the folder actions it starts no new
      // read. The button stays busy until the shell has answered the job.
      work: () => openLocalBrowser(node),
      failure: t('Failed to open local browser.', '启动电脑端内置浏览器失败。'),
    });
  return (
    <div className="flex flex-col items-start gap-3 rounded-2xl bg-kv-soft p-4">
      <div>
        <h3 className="flex items-center gap-2">
          <Globe aria-hidden="true" className="size-4" />
          {t('Built-in Local Browser', '电脑端内置浏览器')}
        </h3>
        <p className="mt-1 text-kv-muted">
          {t(
            'Isolated Chromium using your local network. Sign in to websites ahead of time so Weni can act on them from desktop or mobile.',
            '独立隔离窗口、走本机真实网络。可提前登录常用网站，方便 Weni 在电脑或手机发指令时直接使用。',
          )}
        </p>
      </div>
      <Button variant="outline" size="sm" disabled={busy} loading={busy} onClick={open}>
        {busy ? t('Opening…', '启动中…') : t('Open Local Browser', '启动内置浏览器')}
      </Button>
    </div>
  );
}

/**
 * Works from the record's folders alone and keeps no copy, so a removed row disappears once the
 * shell's answer has reached the record.
 */
function Folders({
  node,
  language,
  change,
  busy,
  folders,
}: ComputerPartProps & { folders: AuthorizedFolder[] }) {
  const t = textIn(language);
  if (folders.length === 0) {
    return (
      <p className="rounded-2xl bg-kv-soft px-4 py-6 text-center text-kv-muted">
        {t(
          'No folders authorized yet. Click "Authorize folder" to add one (e.g. Downloads or Desktop).',
          '尚未授权任何目录。点击右上角「授权文件夹」添加（例如“下载”或“桌面”）。',
        )}
      </p>
    );
  }
  // The path gets a second line only when there is a label, because `folderName` already falls
  // back to it. Label "A" with path "/a" shows both; "/b" without a label shows once.
  return (
    <ul className="divide-y divide-kv-hair">
      {drawEach(folders, (folder) => (
        <li key={folder.id || folder.path} className="flex items-center gap-4 py-3">
          <div className="min-w-0 flex-1">
            <p className="font-medium break-words">{folderName(folder)}</p>
            {folder.label && <p className="text-[13px] break-words text-kv-muted">{folder.path}</p>}
          </div>
          {node.removeFolder && (
            <Button
              variant="ghost"
              size="sm"
              disabled={busy}
              onClick={() =>
                change({
                  // The folder is named to the shell by its id, or by its path if it has none, the
                  // same choice as for the row's key.
                  work: () => removeFolder(node, folder),
                  failure: t('Unable to remove this folder.', '无法移除该目录。'),
                })
              }
            >
              {t('Remove', '移除')}
            </Button>
          )}
        </li>
      ))}
    </ul>
  );
}
