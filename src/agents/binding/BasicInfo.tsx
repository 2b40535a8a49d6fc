/*
 * Draws the name field and the agent's credentials, holding no state of its own. A typed name goes
 * up through `onName`, while masking, copying and regenerating are left to `Credential` and the
 * helpers passed to it. An empty `apiKey` hides the credentials; the notice about a missing key
 * waits until the settings are read, since before that nothing is known.
 */
import { Card } from '../../core/ui/controls/Card';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { AgentDocumentLink } from './AgentDocumentLink';
import { maskApiSecret, maskKey } from './agentSettings';
import { Credential } from './Credential';
import type { OneTimeSecret } from './useOneTimeSecret';

interface BasicInfoProps {
  name: string;
  /**
   * The field is controlled: the new name has to come back through `name`, or the typing does not
   * show.
   */
  onName: (name: string) => void;
  agentId: string | undefined;
  apiKey: string;
  /**
   * With an empty `secret` the note stands in place of the masked text, but the button to
   * regenerate stays.
   */
  apiSecret: OneTimeSecret;
  /** Nothing is known of the settings yet. */
  unread: boolean;
}

/** What the agent is called, and how it proves who it is. */
export const BasicInfo = ({ name, onName, agentId, apiKey, apiSecret, unread }: BasicInfoProps) => (
  <Card as="section" className="flex flex-col gap-5">
    <h2>Basic Info</h2>
    <FieldLabel>
      Agent Name
      <Input
        placeholder="Enter Agent Name"
        disabled={unread}
        value={name}
        onChange={({ target }) => onName(target.value)}
      />
    </FieldLabel>
    {apiKey ? (
      <>
        {agentId && (
          <div>
            <p className="text-[13px] font-medium text-kv-body">Agent ID</p>
            <code className="mt-1 block font-mono text-sm break-all">{agentId}</code>
          </div>
        )}
        <Credential label="API Key" text={apiKey} masked={maskKey(apiKey)} />
        <Credential
          label="API Secret"
          text={apiSecret.secret}
          masked={apiSecret.secret && maskApiSecret(apiSecret.secret)}
          note="Shown only at registration. To reset, please regenerate"
          secret={apiSecret}
        />
      </>
    ) : (
      !unread && (
        <Notice tone="warning">
          <p className="font-medium">⚠️ API Key Not Generated</p>
          <p>Please contact admin to generate API Key and Secret</p>
        </Notice>
      )
    )}
    <AgentDocumentLink />
  </Card>
);
