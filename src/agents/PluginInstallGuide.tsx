/*
 * Shows the owner of a channel how to connect its plug-in: the download, the values to configure
 * and the install steps with commands to copy. The open chat gives the channel and language, the
 * channel's settings give the token generation, and the release lookup gives the version and feeds
 * the steps. configuration turns the first two into rows of name and value, with a sentence in
 * place of what cannot be shown. Step texts are split into paragraphs at line breaks, and withCode
 * then draws every second piece between backticks as code: "Run `ls` now" gives three pieces, of
 * which the middle one is code.
 */
import { useChannelSettings } from '../chat/channel/channelSettings';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { platformOrigin } from '../config';
import type { Text } from '../core/session/texts';
import { Notice } from '../core/ui/controls/Notice';
import { Modal } from '../core/ui/dialogs/Dialog';
import { CopyableCommand } from './CopyableCommand';
import {
  CHANNEL_PLUGIN_URL,
  CHANNEL_PLUGIN_VERSION,
  MINIMUM_RUNTIME_VERSION,
  usePluginRelease,
} from './channelPlugin';
import { installSteps } from './installSteps';

/** Leads the owner of a channel from the download of its plug-in to the first reply, and out of it again. */
export function PluginInstallGuide({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  // The same teamId selects the settings to read and appears among the values to configure, so the
  // generation shown belongs to the channel named beside it.
  const { teamId, language } = useOpenChat().channel;
  // Undefined until the settings are there. configuration then shows a sentence telling the owner
  // to read the generation, and does the same for 0, whereas a generation of 1 is shown as it is.
  const generation = useChannelSettings(teamId).data?.tokenGeneration;
  // May be empty, and the guide has to work without it: the version in brackets and the warning
  // are left out, while the download link stays and installSteps is still called. With a release,
  // the warning appears as soon as its guideVersion differs from CHANNEL_PLUGIN_VERSION, also when
  // it has none.
  const release = usePluginRelease();
  // Headings and lines of text double as React keys below, so the headings of the steps must
  // differ from one another, and so must the lines within a step.
  return (
    <Modal title={t('Binding guide', '绑定教程')} closeLabel={t('Close', '关闭')} size="lg" onClose={onClose}>
      <div className="flex flex-col gap-6 text-sm">
        <div className="flex flex-col gap-1.5">
          <p>
            {t('Minimum OpenClaw version required: ', 'OpenClaw 最低版本要求：')}
            {MINIMUM_RUNTIME_VERSION}
          </p>
          <p>
            <a href={CHANNEL_PLUGIN_URL} className="kovalo-reach font-medium underline underline-offset-4">
              {t('Download the latest formal release', '下载最新正式版')}
            </a>
            {release && ` (${release.version})`}
          </p>
        </div>
        {release && release.guideVersion !== CHANNEL_PLUGIN_VERSION && (
          <Notice tone="warning">
            {t(
              'If installation changes in a newer release, read the instructions included in the download first.',
              '新版安装方式如有变化，请先阅读下载包内的说明。',
            )}
          </Notice>
        )}
        <dl className="grid gap-x-6 gap-y-2.5 rounded-2xl bg-kv-soft p-4 sm:grid-cols-[auto_minmax(0,1fr)]">
          {configuration(teamId, generation, t).map(([key, value]) => (
            <div key={key} className="sm:contents">
              <dt className="font-mono text-[13px] wrap-anywhere text-kv-muted">{key}</dt>
              <dd className="wrap-anywhere">{value}</dd>
            </div>
          ))}
        </dl>
        {installSteps(release).map(({ heading, text, command }) => (
          <section key={heading[0]} className="flex flex-col gap-2">
            <h3>{t(...heading)}</h3>
            {t(...text)
              .split('\n')
              .map((line) => (
                <p key={line} className="max-w-[75ch] text-kv-body">
                  {withCode(line)}
                </p>
              ))}
            {command && <CopyableCommand command={command} language={language} />}
          </section>
        ))}
      </div>
    </Modal>
  );
}

/** What the plug-in is told of this channel. Its token is shown when it is made, and never again. */
const configuration = (teamId: string, generation: number | undefined, t: Text) =>
  [
    ['KOVALO_PLATFORM_BASE_URL', platformOrigin],
    ['KOVALO_TEAM_ID', teamId],
    [
      'KOVALO_BINDING_GENERATION',
      generation ||
        t(
          'Read this channel’s Token Gen after generation; do not guess the default.',
          '生成后读取本群 Token Gen；不要猜默认值。',
        ),
    ],
    [
      'KOVALO_PRIVATE_CHANNEL_TOKEN',
      t(
        'Use the full one-time value after explicit generation; never displayed in this guide.',
        '使用主动生成后仅显示一次的完整值；教程不回显。',
      ),
    ],
    ['KOVALO_REPLY_MODE / KOVALO_POC_MODE', 'agent / false'],
    [
      'KOVALO_CHANNEL_CURSOR',
      t(
        'Preserve this channel’s existing path; the installer generates a team-specific default for a new installation.',
        '保留本群原路径；新安装默认路径由安装器按群ID生成。',
      ),
    ],
  ] as const;

/** Draws as code what stands between backticks. */
const withCode = (text: string) =>
  text.split('`').map((part, index) =>
    index % 2 ? (
      <code
        key={part}
        className="rounded bg-kv-chip px-1 py-0.5 font-mono text-[13px] wrap-anywhere whitespace-pre-wrap"
      >
        {part}
      </code>
    ) : (
      part
    ),
  );
