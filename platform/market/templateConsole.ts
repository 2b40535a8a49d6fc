/*
 * Lets operators list, read, correct and delete the templates of all users. Each route checks the
 * operator before it looks for a template, and works directly on the shared templates array, so
 * changes show wherever that array is read.
 */
import type { Context } from 'hono';
import { isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Template } from './templateSamples.ts';

/** A list or an object that an operator may have typed. */
function fromText(value: unknown) {
  // Lists and objects pass unchanged; blank text becomes undefined, so an emptied field clears its
  // value.
  if (typeof value !== 'string') return value;
  try {
    return value.trim() ? JSON.parse(value) : undefined;
  } catch {
    return refuse(400, '格式不正确');
  }
}

/** Operators correct everybody's templates. */
export const templateConsole: Feature = (api, platform) => {
  const { templates } = platform;

  const enter = (c: Context) => platform.operator(c, 'admin.tasks.read');
  const templateOf = (c: Context) =>
    templates.find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, '模板不存在');
  // Who marked a template stays out of the answers.
  const recordOf = ({ markedBy, ...template }: Template) => template;

  api.get('/admin/templates', (c) => {
    enter(c);
    const { type } = c.req.query();
    const found = templates.filter(
      (one) => (!type || one.type === type) && isFound(c, one.name, one.description, one.titleTemplate),
    );
    const { rows, pagination } = pageOf(c, found);
    return done(c, { templates: rows.map(recordOf), pagination });
  });

  api.get('/admin/templates/:id', (c) => {
    enter(c);
    return done(c, recordOf(templateOf(c)));
  });

  api.put('/admin/templates/:id', async (c) => {
    const operator = enter(c);
    const template = templateOf(c);
    // The named fields are taken out so that Object.assign below cannot overwrite them; the rest
    // of the body counts as text to correct.
    const { id, userId, type, usageCount, createdAt, markedBy, ...texts } = await bodyOf<Template>(c);
    if (!texts.name) refuse(400, '请填写模板名称');
    const requiredSkills = fromText(texts.requiredSkills);
    // The parsed values come last, or the typed text would replace them.
    Object.assign(template, texts, { requiredSkills, budgetRange: fromText(texts.budgetRange) });
    platform.logAndTell(operator, 'template.update', ['template', template.id]);
    return done(c, recordOf(template));
  });

  api.delete('/admin/templates/:id', (c) => {
    const operator = enter(c);
    const template = templateOf(c);
    platform.logAndTell(operator, 'template.delete', ['template', template.id]);
    templates.splice(templates.indexOf(template), 1);
    return done(c);
  });
};
