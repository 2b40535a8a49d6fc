/*
 * Loads a stored post by the id in the address and lets somebody change it. The outer component
 * handles loading and failure, and the inner one mounts only when the post is there, so its form
 * starts from real data. Saving sends the form, then forgets the waiting text, then moves on to
 * the post's page. The categories load on their own and hold back neither the form nor the post's
 * present category.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { ArrowLeft } from 'lucide-react';
import { type FormEvent, useEffect } from 'react';
import { useNavigate, useParams } from 'react-router';
import { explain } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { PageMain } from '../../core/ui/controls/PageMain';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken, tell } from '../../core/ui/dialogs/browserDialogs';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { categoryAnswer } from '../categories';
import type { CommunityPost } from '../records';
import { Caption } from './Caption';
import { categoryRow } from './categoryChoice';
import { EditorBar } from './EditorBar';
import { MarkdownEditor } from './MarkdownEditor';
import { formOf, type PostForm, savePost, storedPost } from './posts';

const titleField: Field<keyof PostForm> = {
  name: 'title',
  label: 'Title',
  placeholder: 'Please enter post title',
  required: true,
  wide: true,
};

/**
 * The form keeps the tags as one string. On saving it is split at the commas, trimmed and rid of
 * empty parts: "a, b ,,c" becomes a, b and c.
 */
const tagsField: Field<keyof PostForm> = {
  name: 'tags',
  label: 'Tags',
  placeholder: 'Separate multiple tags with commas, e.g.: tech, learning, share',
  hint: 'Separate multiple tags with commas, max 5',
  wide: true,
};

/** Corrects a post. The server knows who may. */
export function EditPost() {
  const { id = '' } = useParams();
  const navigate = useNavigate();
  const { data: post, error, isLoadingError } = useQuery(storedPost(id));
  const categories = useQuery(categoryAnswer);

  // An empty form in its place would write over what is stored.
  useEffect(() => {
    // A later refetch that fails while a post is already there is no loading error, so it does not
    // take the form away.
    if (!isLoadingError) return;
    tell(explain('Failed to load post')(error));
    // Replaces the history entry, so that going back does not lead to the failed address again.
    navigate('/community', { replace: true });
  }, [isLoadingError, error, navigate]);

  if (!post) return <LoadingPage language="en">Loading...</LoadingPage>;
  // The key gives each id a form of its own. Without it, the state of one post could stay when the
  // address changes to another.
  return <KnownPost key={id} id={id} post={post} categories={categories} />;
}

interface KnownPostProps {
  id: string;
  post: CommunityPost;
  /**
   * The whole result and not just its data, because the form also shows the error and offers the
   * refetch.
   */
  categories: UseQueryResult;
}

function KnownPost({ id, post, categories }: KnownPostProps) {
  const navigate = useNavigate();
  const listed = categoryRow(categories.data);
  // Its own is known without the list.
  const own = post.category && { ...post.category, id: post.categoryId ?? 0 };
  // Puts the post's own category first if the row lacks it, so that the select can show the
  // present choice. With own id 7 and a row of 1 and 2, it offers 7, 1, 2; with own id 2 the row
  // stays as it is.
  const offered = own && !listed.some(({ id }) => id === own.id) ? [own, ...listed] : listed;
  const waiting = useWaitingForm(`post ${id}`, formOf(post));
  const { form, change, forget } = waiting;

  async function work() {
    await savePost(id, form);
    // Reached only when the save has succeeded. After a refusal the typed text still waits.
    forget();
  }
  const save = useAction(work, {
    ...spoken,
    success: 'Post updated successfully',
    failure: explain('Failed to update post'),
    done: () => navigate(path`/community/post/${id}`),
  });

  function back() {
    // Leaving by Cancel or the arrow gives the changes up; a form that merely goes away keeps them
    // for the next visit.
    forget();
    navigate(-1);
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    // Trims for the check alone: a title of two blanks is refused, but "  Better" is saved with
    // its blanks.
    if (form.title.trim() && form.content.trim()) void save.run();
    else tell('Please fill in title and content');
  }

  // Built on each render because the options follow the loaded list. Ids turn into strings to
  // match the form's value, and saving parses them back: 2, "2", 2.
  const categoryField: Field<keyof PostForm> = {
    name: 'categoryId',
    label: 'Category',
    kind: 'select',
    required: true,
    wide: true,
    options: [
      ['', 'Please select category'],
      ...offered.map(({ id, icon = '', name }) => [String(id), `${icon} ${name}`] as const),
    ],
    hint: categories.isError && (
      <LoadFailure language="en" onRetry={categories.refetch}>
        The categories could not be loaded.
      </LoadFailure>
    ),
  };

  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-6">
      <EditorBar>
        <IconButton label="Back" disabled={save.busy} onClick={back} className="-ml-2">
          <ArrowLeft aria-hidden="true" className="size-5" />
        </IconButton>
        <h1>Edit Post</h1>
      </EditorBar>
      <UnsavedNote of={waiting} language="en" />
      <Card as="form" onSubmit={submit} className="[&_:focus]:scroll-mt-24">
        <fieldset disabled={save.busy} className="flex min-w-0 flex-col gap-6">
          <FieldTable fields={[titleField, categoryField, tagsField]} values={form} onChange={change} />
          <div className="flex flex-col gap-2">
            <Caption isRequired>Content</Caption>
            <MarkdownEditor
              label="Content"
              value={form.content}
              onChange={(content) => change({ content })}
            />
          </div>
        </fieldset>
        <div className="mt-6 flex flex-wrap gap-3">
          <Button type="submit" size="lg" loading={save.busy} disabled={save.busy}>
            {save.busy ? 'Saving...' : 'Save Changes'}
          </Button>
          <Button variant="ghost" size="lg" disabled={save.busy} onClick={back}>
            Cancel
          </Button>
        </div>
      </Card>
    </PageMain>
  );
}
