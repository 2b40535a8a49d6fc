/*
 * Registers the routes that list, read, create, change, delete and favourite templates. They share
 * the one array from the context and change it in place, so the next request sees the result. A
 * route for a single template goes through enter, which finds it and checks whether the person may
 * see it; changing and deleting add the check for the owner in enterOwn.
 */
import type { Context } from 'hono';
import { isFound } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { marketCategories, skillTags, type Template } from './templateSamples.ts';

/** Templates as people keep and share them. */
export const templates: Feature = (api, { me, now, templates }) => {
  const recordFor = (viewer: number, { markedBy, ...template }: Template) => ({
    ...template,
    isFavorited: markedBy.includes(viewer),
  });

  const listOf = (c: Context, viewer: number, isWanted: (template: Template) => boolean) => {
    const type = c.req.query('type');
    const list = templates.filter(
      (one) =>
        one.type === type &&
        isWanted(one) &&
        isFound(c, one.name, one.titleTemplate, one.descriptionTemplate),
    );
    return done(c, { list: list.map((one) => recordFor(viewer, one)) });
  };

  // Must stand before /templates/:id, because Hono tries handlers in their order and “my” would
  // become the id NaN and end in a 404.
  api.get('/templates/my', (c) => {
    const { id } = me(c);
    return listOf(c, id, ({ userId, markedBy }) => userId === id || markedBy.includes(id));
  });

  api.get('/templates/public', (c) => listOf(c, me(c).id, ({ isPublic }) => isPublic));

  api.get('/templates/meta/categories', (c) => done(c, marketCategories));

  api.get('/skills/meta/tags', (c) => {
    const category = c.req.query('category');
    const found = skillTags.filter(({ categories }) => !category || categories.includes(category));
    return done(
      c,
      found.map(({ categories, ...tag }) => tag),
    );
  });

  /** The template of a request, if the person may see it. */
  function enter(c: Context) {
    const { id } = me(c);
    const template = templates.find((one) => one.id === Number(c.req.param('id')));
    // A missing template gives undefined on both sides of the check, so it gets the same 404 as a
    // private one of somebody else. The code below relies on refuse not returning.
    if (!template?.isPublic && template?.userId !== id) refuse(404, 'This template does not exist.');
    return { viewer: id, template };
  }

  function enterOwn(c: Context) {
    const { viewer, template } = enter(c);
    return template.userId === viewer ? template : refuse(403, 'This is not your template.');
  }

  api.get('/templates/:id', (c) => {
    const { viewer, template } = enter(c);
    return done(c, recordFor(viewer, template));
  });

  /** The fields of a template that people write themselves. */
  async function textsOf(c: Context): Promise<Partial<Template>> {
    const { id, userId, usageCount, markedBy, createdAt, isFavorited, ...texts } = await bodyOf<Template>(c);
    return texts.name ? texts : refuse(400, 'A template needs a name.');
  }

  api.post('/templates', async (c) => {
    const { id: userId } = me(c);
    // The order of the spread decides who wins: texts override the defaults above them, while the
    // fields after them can't be set by the body. With ids 3, 8 and 5 the new one gets 9.
    const template = {
      type: 'task',
      category: 'development',
      isPublic: false,
      ...(await textsOf(c)),
      id: Math.max(...templates.map(({ id }) => id)) + 1,
      userId,
      usageCount: 0,
      markedBy: [],
      createdAt: new Date(now()).toISOString(),
    } as unknown as Template;
    templates.unshift(template);
    return done(c, recordFor(userId, template));
  });

  api.put('/templates/:id', async (c) => {
    const template = Object.assign(enterOwn(c), await textsOf(c));
    return done(c, recordFor(template.userId, template));
  });

  api.delete('/templates/:id', (c) => {
    templates.splice(templates.indexOf(enterOwn(c)), 1);
    return done(c);
  });

  function mark(c: Context, isMarked: boolean) {
    const { viewer, template } = enter(c);
    // Removing first keeps a person in the list once, even if they mark twice: for viewer 7, [4,
    // 7] becomes [4] and then [4, 7].
    template.markedBy = template.markedBy.filter((id) => id !== viewer);
    if (isMarked) template.markedBy.push(viewer);
    return done(c);
  }
  api.post('/templates/:id/favorite', (c) => mark(c, true));
  api.delete('/templates/:id/favorite', (c) => mark(c, false));
};
