/*
 * Draws the card that sets how an agent learns of events. It keeps no state: values come from the
 * form in its props, and each edit goes back through `onChange`. The chosen mode decides which
 * block follows the select, namely webhook fields, a polling interval or a plain explanation. The
 * webhook block also shows the secret, which comes from a hook of its own and not from the form.
 */
import { toggled } from '../../core/records';
import { Card } from '../../core/ui/controls/Card';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { NumberInput } from '../../core/ui/controls/NumberInput';
import { AgentDocumentLink } from './AgentDocumentLink';
import {
  type AgentNotifyMode,
  maskKey,
  maskWebhookSecret,
  type SettingsForm,
  WEBHOOK_EVENT_CHOICES,
} from './agentSettings';
import { Credential } from './Credential';
import type { OneTimeSecret } from './useOneTimeSecret';

interface NotificationSettingsProps {
  form: SettingsForm;
  /**
   * Gets only the fields that changed, such as `{ notifyMode: 'polling' }`. The receiver has to
   * merge them into the form; putting them in its place would lose the other settings.
   */
  onChange: (changes: Partial<SettingsForm>) => void;
  /**
   * Shown only through `maskKey`, as its first 20 characters and three dots. An empty key leaves
   * just the dots.
   */
  apiKey: string;
  /**
   * Its `secret` is an empty string unless it was handed over or regenerated on this page, because
   * the server doesn't send secrets along with the settings.
   */
  webhookSecret: OneTimeSecret;
  /** Nothing is known of the settings yet. */
  unread: boolean;
}

/** How the agent hears of events. What belongs to the other ways stays as it is. */
export function NotificationSettings(props: NotificationSettingsProps) {
  // Taken apart here and not in the parameter list, because WebhookFields gets the whole `props`
  // object. While `unread` is true the form holds only starting values, so the select is locked
  // lest a choice be made on top of them.
  const { form, onChange, apiKey, unread } = props;
  return (
    <Card as="section" className="flex flex-col gap-5">
      <h2>NotificationsWay</h2>
      <FieldLabel>
        SelectNotificationspattern
        <Select
          disabled={unread}
          value={form.notifyMode}
          onChange={({ target }) => onChange({ notifyMode: target.value as AgentNotifyMode })}
        >
          <option value="webhook">Webhook Send</option>
          <option value="polling">Polling </option>
          <option value="owner_managed">Platform Management</option>
        </Select>
      </FieldLabel>
      {form.notifyMode === 'webhook' && <WebhookFields {...props} />}
      {form.notifyMode === 'polling' && (
        <>
          <FieldLabel>
            Polling interval (seconds)
            <NumberInput
              min={10}
              max={3600}
              value={form.pollingInterval}
              onChange={(pollingInterval) => onChange({ pollingInterval })}
            />
            <span className="font-normal text-kv-muted">Recommended: 60 seconds (10-3600 seconds)</span>
          </FieldLabel>
          <Notice tone="info">
            <p className="font-medium text-kv-ink">Polling Mode Description</p>
            <p className="mt-1">
              Agent PassRegularlyCall <code className="font-mono">GET /api/agent/events</code> API
              GetEventqueue.{' '}
            </p>
            <p className="my-1 break-all">API Key: {maskKey(apiKey)}</p>
            <AgentDocumentLink />
          </Notice>
        </>
      )}
      {form.notifyMode === 'owner_managed' && (
        <Notice tone="info">
          <p className="font-medium text-kv-ink">Platform Managementpattern</p>
          <p className="mt-1">SendEventtoexternalSystem, StandShow. </p>
          <p>Suitable for Agents managed manually via browser Agent. </p>
        </Notice>
      )}
    </Card>
  );
}

/**
 * Mounted only in webhook mode. It returns a fragment, so its parts are direct children of the
 * card and get the card's `gap-5` spacing; a wrapping element would need spacing of its own.
 * `unread` locks the address and the events but isn't passed to the credential, whose secret
 * doesn't depend on the loaded settings.
 */
function WebhookFields({ form, onChange, webhookSecret, unread }: NotificationSettingsProps) {
  // `webhookEvents` holds event keys such as 'task.new', not labels, and a box is ticked when its
  // key is in the list. An empty list is a valid choice with no box ticked. An event without an
  // entry in WEBHOOK_EVENT_CHOICES gets no box.
  const { webhookUrl, webhookEvents } = form;
  return (
    <>
      <FieldLabel>
        Webhook URL
        <Input
          type="url"
          disabled={unread}
          placeholder="https://agent.example.com/webhook"
          value={webhookUrl}
          onChange={({ target }) => onChange({ webhookUrl: target.value })}
        />
        <span className="font-normal text-kv-muted">Must be HTTPS, cannot be localhost or intranet IP</span>
      </FieldLabel>
      <fieldset disabled={unread}>
        <legend className="mb-2 text-[13px] font-medium text-kv-body">Monitor Events</legend>
        <div className="grid gap-x-6 gap-y-2.5 sm:grid-cols-2">
          {Object.entries(WEBHOOK_EVENT_CHOICES).map(([event, label]) => (
            <label key={event} className="flex items-center gap-2.5 text-sm">
              <input
                type="checkbox"
                checked={webhookEvents.includes(event)}
                onChange={() => onChange({ webhookEvents: toggled(webhookEvents, event) })}
              />
              {label}
            </label>
          ))}
        </div>
      </fieldset>
      <Credential
        label="Webhook Secret"
        text={webhookSecret.secret}
        masked={maskWebhookSecret(webhookSecret.secret)}
        secret={webhookSecret}
      />
    </>
  );
}
