/*
 * Collects a kind, a title, a description and an optional address, and turns them into an email
 * draft to support. One state object holds all four fields; the inputs update it through change,
 * and submit reads it, asks for the draft, thanks the user and puts the form back to its starting
 * values. Unlike the contact form, which keeps its text, this one is emptied after each submit.
 */
import { Send } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { supportAddress } from '../config';
import { Button } from '../core/ui/controls/Button';
import { Card } from '../core/ui/controls/Card';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { FieldLabel, Input, Textarea } from '../core/ui/controls/fields';
import { PageMain } from '../core/ui/controls/PageMain';
import { tell } from '../core/ui/dialogs/browserDialogs';
import { draftNote, draftToSupport, unlessBlank } from './support';

/**
 * Each pair is the stored value and its label. The const assertion keeps the values as literals,
 * from which the type of the starting state below is derived, so a new kind needs only a new pair
 * here.
 */
const feedbackTypes = [
  ['bug', 'Bug Report'],
  ['feature', 'Feature Request'],
  ['improvement', 'Improvement'],
  ['other', 'Other'],
] as const;

/**
 * Serves both as the first state and as what the form returns to after a submit. The cast gives
 * the field the union of all four values; without it the field would be inferred as any string.
 */
const empty = { type: 'bug' as (typeof feedbackTypes)[number][0], title: '', description: '', email: '' };

const tips = [
  'Provide detailed description and reproduction steps to help us locate issues faster',
  'For Bugs, please specify your browser version and operating system',
  'Leave your email and we will notify you when the issue is resolved',
];

/** Prepares a mail with what somebody thinks of the program. The page speaks English only. */
export function FeedbackPage() {
  const [feedback, setFeedback] = useState(empty);
  const { type, title, description, email } = feedback;
  // Merges the given fields into the state of the current render. Two calls within one render
  // would both start from the same object and the later would undo the earlier, so pass fields
  // that change together in a single call.
  const change = (part: Partial<typeof empty>) => setFeedback({ ...feedback, ...part });

  function submit(event: FormEvent) {
    event.preventDefault();
    // Looks up the label that belongs to the chosen value: 'feature' with the title 'Dark mode'
    // makes the first argument below 'Feature Request: Dark mode'.
    const kind = feedbackTypes.find(([value]) => value === type)?.[1];
    // Empty parts are filtered out before joining, so without an address the text is the
    // description alone, with no blank lines after it. With one, the address follows the
    // description after an empty line.
    draftToSupport(`${kind}: ${title}`, [description, email].filter(Boolean).join('\n\n'));
    tell('Thank you for your feedback! We will carefully evaluate your suggestions.');
    // Comes last, so that an exception in one of the steps above leaves what the user typed in the
    // form.
    setFeedback(empty);
  }

  return (
    <PageMain lang="en" className="flex max-w-2xl flex-col gap-6">
      <header>
        <h1>Feedback</h1>
        <p className="mt-1 text-kv-body">Your feedback drives our improvement</p>
      </header>
      <Card as="form" onSubmit={submit} className="flex flex-col gap-5">
        <div className="flex flex-col gap-2">
          <p className="text-[13px] font-medium text-kv-body">Feedback Type</p>
          <ChoiceButtons
            look="tiles"
            label="Feedback Type"
            options={feedbackTypes}
            value={type}
            onChange={(value) => change({ type: value })}
            className="sm:grid-cols-2"
          />
        </div>
        <FieldLabel>
          Title
          <Input
            required
            placeholder="Brief description of your feedback"
            value={title}
            onChange={({ target }) => change({ title: unlessBlank(target.value) })}
          />
        </FieldLabel>
        <FieldLabel>
          Description
          <Textarea
            required
            rows={8}
            placeholder="Please describe your issue or suggestion in detail, including reproduction steps, expected behavior, etc."
            value={description}
            onChange={({ target }) => change({ description: unlessBlank(target.value) })}
          />
        </FieldLabel>
        <FieldLabel>
          Email (optional)
          <Input
            type="email"
            placeholder="Leave your email if you need a reply"
            value={email}
            onChange={({ target }) => change({ email: target.value })}
          />
        </FieldLabel>
        <Button type="submit" size="lg">
          <Send aria-hidden="true" className="size-[18px]" />
          Submit Feedback
        </Button>
        <p className="text-[13px] text-kv-muted">
          <span className="block font-medium wrap-anywhere text-kv-body">{supportAddress}</span>
          {draftNote[0]}
        </p>
      </Card>
      <Card as="section" tone="soft">
        <h2 className="text-base">💡 Feedback Tips</h2>
        <ul className="mt-2 space-y-1 text-sm text-kv-body">
          {tips.map((tip) => (
            <li key={tip} className="pl-3 -indent-3">
              • {tip}
            </li>
          ))}
        </ul>
      </Card>
    </PageMain>
  );
}
