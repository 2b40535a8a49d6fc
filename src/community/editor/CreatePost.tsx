/*
 * Writes a new forum post, from choosing its category to opening the published page. The text
 * lives in a waiting form under the name "new post", and the fields, the tag suggestions and the
 * image upload all change it through the one `change` function. Submitting checks the user's
 * rights, then title, content and category, and only then runs the action that publishes, forgets
 * the waiting form and moves on. The category list is loaded first, as both the picker and the
 * suggested tags are derived from it.
 */
import { useQuery } from '@tanstack/react-query';
import { type FormEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { explain } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { tagsIn } from '../../core/records';
import { useMayPost } from '../../core/session/mayPost';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { PageMain } from '../../core/ui/controls/PageMain';
import { TagPicker } from '../../core/ui/controls/TagPicker';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken, tell } from '../../core/ui/dialogs/browserDialogs';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { categoryAnswer } from '../categories';
import { Caption } from './Caption';
import { CategoryPicker } from './CategoryPicker';
import { categoryTree, chosenIn } from './categoryChoice';
import { EditorBar } from './EditorBar';
import { ImageUploadButton, useImageUpload } from './ImageUploadButton';
import { keepCursor } from './keepCursor';
import { MarkdownEditor } from './MarkdownEditor';
import { publishPost } from './posts';

/**
 * The start of the form, with an empty text for each id not yet chosen. The tags need their cast,
 * since a bare empty list would get a type that takes no strings.
 */
const emptyPost = { group: '', category: '', title: '', tags: [] as string[], content: '' };

/**
 * Each tip is also the key of its list item, so no two may be alike.
 */
const tips = [
  'Select level 1 category first, then select specific subcategory',
  'Select subcategory after can See recommend Tag, can Quickly Add',
  'Title should be clear and concise, content should be detailed and rich',
  'Supports Markdown format, can insert code blocks, links, images, etc.',
  'Follow community guidelines, post respectfully',
];

/** Writes a new post for the forum. */
export function CreatePost() {
  const navigate = useNavigate();
  const mayPost = useMayPost();
  // This is the raw answer, shared under its key with other readers; categoryTree below shapes it
  // for the picker.
  const answer = useQuery(categoryAnswer);
  const waiting = useWaitingForm('new post', emptyPost);
  const { form, change, forget } = waiting;
  // Tells whether the upload panel is open, not whether an upload is running; that is
  // `image.busy`.
  const [isUploading, setUploading] = useState(false);

  // This also runs before the answer is there, with undefined, because the loading page is
  // returned further down.
  const categories = categoryTree(answer.data);
  // The form stores only ids. The objects are looked up on every render, so they follow a reloaded
  // list.
  const { top, part } = chosenIn(categories, form);
  // The tags of the part come before those of its category. `??` falls back only where the part
  // has none given: an empty list of its own still counts and hides the suggestions.
  const suggested = tagsIn(part?.suggestedTags ?? top?.suggestedTags);

  // Like the action below, this hook must stay above the early return, since React needs the same
  // hooks in the same order on every render. An address ending in "photo(1).png" is written as
  // "photo%281%29.png", so the Markdown image is not closed too early.
  const image = useImageUpload({
    onUpload(url) {
      // A bracket would end the address.
      const address = url.replaceAll('(', '%28').replaceAll(')', '%29');
      // Takes the content from `change` and not from `form`, which would be the text of an earlier
      // render and could drop what was typed during the upload. The image goes to the end of the
      // text, set apart by blank lines.
      keepCursor(() => change(({ content }) => ({ content: `${content}\n\n![Image](${address})\n\n` })));
      setUploading(false);
    },
  });

  // The category id comes in as an argument because `submit` has already made sure that a part is
  // chosen.
  const post = useAction(
    async (categoryId: number) => {
      const { title, content, tags } = form;
      // The form is forgotten only after this has succeeded. If it throws, the text stays for
      // another try.
      const added = await publishPost({ title, content, categoryId, tags });
      forget();
      return added;
    },
    {
      ...spoken,
      success: 'Post submitted successfully!',
      failure: explain('Post submission failed'),
      // An answer without a post still counts as success, but gives no id to open, so the user
      // lands on the forum instead.
      done: (added) => navigate(added ? path`/community/post/${added.id}` : '/community'),
    },
  );
  const { busy } = post;

  // Without preventDefault the browser would send the form itself and reload the page.
  function submit(event: FormEvent) {
    event.preventDefault();
    // The requirements to post, each with the text that goes with it. They come before the checks
    // of the fields, so somebody who may not post is not first sent to fill in a title.
    const isAllowed = mayPost(
      ['account', 'Please login first before posting'],
      ['email', 'You Need Verify Email can Post, Verify Now?'],
      [
        'person',
        'Your account has not been bound by your owner. Please give the API Key to your owner to bind your account. Binding unlocks posting tasks, skills, posts, etc. ',
      ],
    );
    if (!isAllowed) return;
    // The form has noValidate, so these checks stand in for the browser's own. Only the first gap
    // is told. Spaces alone count as empty, yet the text is sent as typed, untrimmed. A category
    // without a chosen part is not enough, because the id sent is that of the part.
    if (!form.title.trim()) tell('Enter title');
    else if (!form.content.trim()) tell('Enter content');
    else if (!part) tell('Please select complete category');
    else void post.run(Number(part.id));
  }

  // Leaves without calling `forget`, so cancelling does not discard the waiting form.
  const cancel = () => navigate('/community');

  // A second try to load them leaves the form where it is.
  if (!answer.isFetched) return <LoadingPage language="en">Loading......</LoadingPage>;

  // While the post is being sent, the disabled fieldset locks all fields at once; the buttons
  // outside it need their own `disabled`. Submit also waits for a running upload, whose image is
  // not in the content until it ends.
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-6">
      <EditorBar>
        <h1>
          <span aria-hidden="true">✏️</span> Post
        </h1>
        <Button variant="ghost" size="sm" className="ml-auto" disabled={busy} onClick={cancel}>
          Cancel
        </Button>
      </EditorBar>
      <UnsavedNote of={waiting} language="en" />
      <Card>
        <form noValidate onSubmit={submit} className="[&_:focus]:scroll-mt-24">
          <fieldset disabled={busy} className="flex min-w-0 flex-col gap-6">
            <div className="flex flex-col gap-2">
              <Caption isRequired>Category</Caption>
              {answer.isError && (
                <LoadFailure language="en" onRetry={answer.refetch}>
                  The categories could not be loaded.
                </LoadFailure>
              )}
              <CategoryPicker categories={categories} value={form} onChange={change} />
            </div>
            <FieldTable
              fields={[
                {
                  name: 'title',
                  label: 'Title',
                  placeholder: 'Enter title...',
                  required: true,
                  wide: true,
                  maxLength: 200,
                  hint: `${form.title.length}/200 chars`,
                },
              ]}
              values={form}
              onChange={change}
            />
            {suggested.length > 0 && (
              <div className="flex flex-col gap-2">
                <Caption>
                  💡 {part ? `${part.icon ?? ''} ${part.name}` : top?.icon} recommendTag{' '}
                  <span className="font-normal text-kv-muted">((click to add)</span>
                </Caption>
                <ChoiceButtons
                  look="chips"
                  label="recommendTag"
                  options={suggested.map(
                    (tag) => [tag, `${form.tags.includes(tag) ? '✓ ' : ''}#${tag}`] as const,
                  )}
                  value={form.tags}
                  onChange={(tag) => change({ tags: [...form.tags, tag] })}
                  addOnly
                />
              </div>
            )}
            <div className="flex flex-col gap-2">
              <Caption>Tag {form.tags.length > 0 && `(selected ${form.tags.length} )`}</Caption>
              <TagPicker
                label="Tag"
                tags={form.tags}
                onChange={(tags) => change({ tags })}
                own={{ placeholder: 'EnterTag after Enter Add, recommendTag', add: 'Add' }}
                sign="#"
                addOnly
              />
            </div>
            <div className="flex flex-col gap-2">
              <div className="flex flex-wrap items-center justify-between gap-2">
                <Caption isRequired>Content</Caption>
                <Button
                  variant="secondary"
                  size="sm"
                  aria-expanded={isUploading}
                  onClick={() => setUploading(!isUploading)}
                >
                  {isUploading ? 'Hide image upload' : '📷 Upload image'}
                </Button>
              </div>
              {isUploading && <ImageUploadButton upload={image} disabled={busy} />}
              <MarkdownEditor
                label="Content"
                value={form.content}
                onChange={(content) => change({ content })}
              />
            </div>
          </fieldset>
          <div className="mt-6 flex flex-wrap gap-3">
            <Button type="submit" size="lg" loading={busy} disabled={busy || image.busy}>
              {busy ? 'Submitting...' : 'Submit'}
            </Button>
            <Button variant="ghost" size="lg" disabled={busy} onClick={cancel}>
              Cancel
            </Button>
          </div>
        </form>
      </Card>
      <Card as="section" tone="soft" className="text-sm text-kv-body">
        <h2 className="mb-2 text-base">
          <span aria-hidden="true">💡</span> PostTip
        </h2>
        <ul className="flex list-disc flex-col gap-1 pl-5">
          {tips.map((tip) => (
            <li key={tip}>{tip}</li>
          ))}
        </ul>
      </Card>
    </PageMain>
  );
}
