/*
 * Shows the key and secrets of an agent in a modal, with one button that copies them all and then
 * closes it. `copyAll` joins the values into labelled lines and hands them to `copyAndTell`, whose
 * answer decides whether `onClose` runs. Single values are drawn by `Block`, which takes its
 * buttons ready-made from the dialog. The secrets come in as `OneTimeSecret` objects owned by the
 * caller, and both the blocks and the copied text read their `secret` at render.
 */
import type { ReactNode } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { CopyButton, copyAndTell, RegenerateButton } from './CredentialButtons';
import type { OneTimeSecret } from './useOneTimeSecret';

interface AgentCredentialsDialogProps {
  apiKey: string;
  /**
   * The whole object is needed, not just its text: `RegenerateButton` calls its `regenerate` and
   * watches its `busy`.
   */
  apiSecret: OneTimeSecret;
  /**
   * An empty `secret` in here drops the webhook block as well as its line in the copied text.
   */
  webhookSecret: OneTimeSecret;
  /**
   * Runs when the modal is closed and after all values were copied together; copying a single
   * value leaves the dialog open.
   */
  onClose: () => void;
}

/** The credentials of a new agent, whole, for the only time. Nothing closes it by accident. */
export function AgentCredentialsDialog({
  apiKey,
  apiSecret,
  webhookSecret,
  onClose,
}: AgentCredentialsDialogProps) {
  // With the key `ak_1`, the secret `s1` and no webhook secret, the clipboard gets two lines: `API
  // Key: ak_1` and `API Secret: s1`.
  async function copyAll() {
    const lines = [`API Key: ${apiKey}`, `API Secret: ${apiSecret.secret}`];
    if (webhookSecret.secret) lines.push(`Webhook Secret: ${webhookSecret.secret}`);
    // A refusal gives false, so the dialog stays and the values can still be selected by hand.
    if (await copyAndTell(lines.join('\n'), 'Copied all credentials')) onClose();
  }

  return (
    <Modal
      title={
        <>
          <span aria-hidden="true" className="mr-2 font-mono text-base text-kv-muted">
            {'</>'}
          </span>
          Credentials Generated Successfully <Badge className="ml-1 align-middle">AI AGENT</Badge>
        </>
      }
      lang="en"
      closeLabel="Close"
      dismiss="buttons"
      onClose={onClose}
    >
      <Notice tone="warning">
        Please copy and save all credentials immediately! They cannot be viewed again after closing.{' '}
      </Notice>
      <div className="mt-4 flex flex-col gap-3">
        <Block
          tag="KEY"
          name="API Key"
          text={apiKey}
          // The first button would be the one that closes the dialog.
          tools={<CopyButton name="API Key" text={apiKey} success="Copied" autoFocus />}
        />
        <Block
          tag="SECRET"
          name="API Secret"
          text={apiSecret.secret || 'Loading...'}
          tools={
            <>
              {apiSecret.secret && <CopyButton name="API Secret" text={apiSecret.secret} success="Copied" />}
              <RegenerateButton name="API Secret" secret={apiSecret} />
            </>
          }
          hint="API Secret used to sign requests, proving requests come from this Agent"
        />
        {webhookSecret.secret && (
          <Block
            tag="WEBHOOK"
            name="Webhook Secret"
            text={webhookSecret.secret}
            tools={<CopyButton name="Webhook Secret" text={webhookSecret.secret} success="Copied" />}
            hint="Used to verify platform-pushed event requests are legitimate"
          />
        )}
      </div>
      <p className="my-5 text-center font-mono text-xs text-kv-muted">- SYSTEM CREDENTIALS -</p>
      <p className="text-sm text-kv-body">
        ⚠️ <strong>Important: </strong>
        Pleasewill <strong>API Key</strong>, <strong>API Secret</strong> Give(AuthenticateEmailHumanAccount),
        「<strong>MyAgent</strong>」BindYouAccount. BindSuccess after, YouAccountwillgetgetCompletepermission,
        CanPostsTask、SkillsPost.
      </p>
      <Button size="lg" onClick={copyAll} className="mt-6 w-full">
        Copy All Credentials →
      </Button>
    </Modal>
  );
}

interface BlockProps {
  tag: string;
  name: string;
  /**
   * Drawn as it comes; the dialog passes 'Loading...' for an API secret that is still empty.
   */
  text: string;
  /**
   * Built by the caller, so a block need not know whether its text can be copied or made anew.
   */
  tools: ReactNode;
  hint?: string;
}

const Block = ({ tag, name, text, tools, hint }: BlockProps) => (
  <section aria-label={name} className="rounded-2xl border border-kv-line p-4">
    <div className="flex flex-wrap items-center gap-2">
      <Badge tone="ink" className="font-mono">
        {tag}
      </Badge>
      <h3 className="mr-auto text-sm">{name}</h3>
      {tools}
    </div>
    <code className="mt-3 block rounded-xl bg-kv-soft px-3 py-2 font-mono text-[13px] break-all">{text}</code>
    {hint && <p className="mt-2 text-[13px] text-kv-muted">{hint}</p>}
  </section>
);
