/*
 * Registers the operators' routes for listing, creating, changing, switching, deleting and
 * resetting occupation templates. Each handler asks platform.operator() first and then works on
 * platform.occupationLibrary, the library that the assistants' routes read too, so a change shows
 * there with the next request. Changes are passed to platform.logAndTell() before the answer goes
 * out. The checks call refuse() with no return behind it, so the code counts on refuse() not
 * coming back.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Template } from './occupationRecords.ts';

/**
 * In 'data-analyst' the d has no dash before it and becomes D, while '-a' becomes ' A', which
 * gives 'Data Analyst'.
 */
const nameOf = (slug: string) =>
  slug.replace(/(^|-)(\w)/g, (_, dash, letter) => (dash && ' ') + letter.toUpperCase());

/** How operators keep the library of occupations. */
export const occupationConsole: Feature = (api, platform) => {
  const library = platform.occupationLibrary;
  const base = '/admin/pac-occupations';
  const known = (slug: string) => library.find(slug) ?? refuse(404, '职业模板不存在', 'OCCUPATION_NOT_FOUND');

  api.get(base, (c) => {
    platform.operator(c, 'admin.pac.read');
    // map() makes a new array of copies, so neither sort() nor the added flag touches the
    // library's own list.
    const items = library
      .all()
      .map((template) => ({ ...template, hasDefaultTemplate: library.hasDefault(template.slug) }))
      .sort((one, other) => one.sortOrder - other.sortOrder);
    // A library fresh from createOccupationLibrary() gives a total of 31, of which 30 are active
    // and 2 customized; by market they are 26 both, 2 us and 3 cn.
    const count = (isCounted: (item: Template) => boolean) => items.filter(isCounted).length;
    const skills = new Set(['data-analyst', 'daily-secretary', ...items.flatMap((item) => item.skillSlugs)]);
    return done(c, {
      items,
      categories: library.categoriesOf(items),
      stats: {
        total: items.length,
        activeCount: count((item) => item.isActive),
        bothCount: count((item) => item.market === 'both'),
        usCount: count((item) => item.market === 'us'),
        cnCount: count((item) => item.market === 'cn'),
        customizedCount: count((item) => item.isCustomized),
      },
      officialSkills: [...skills].map((slug) => ({ slug, name: nameOf(slug) })),
    });
  });

  api.post(base, async (c) => {
    const operator = platform.operator(c, 'admin.pac.read');
    const template = await bodyOf<Template>(c);
    // Single dashes may only stand between characters: 'hr-recruiter-ta' passes, while '-ta',
    // 'hr--ta' and a missing slug are refused.
    if (!/^[a-z\d]+(-[a-z\d]+)*$/.test(template.slug ?? ''))
      refuse(400, 'slug 只能包含小写字母、数字和连字符');
    if (!template.titleZh || !template.titleEn) refuse(400, '职业名称不能为空');
    // Slugs must stay unique, because find() stops at the first match while remove() drops all
    // matches.
    if (library.find(template.slug)) refuse(409, '该 slug 已存在', 'OCCUPATION_EXISTS');
    // The flag comes after the spread, so the body can't unset it, and update() will leave this
    // entry alone even if a default has the same slug.
    library.add({ ...(template as Template), isCustomized: true });
    platform.logAndTell(operator, 'occupation.create', ['occupation', 0], { slug: template.slug });
    return done(c);
  });

  api.post(`${base}/seed-defaults`, (c) => {
    const operator = platform.operator(c, 'admin.pac.read');
    const counts = library.update();
    platform.logAndTell(operator, 'occupation.seed', ['occupation', 0], counts);
    return done(c, counts);
  });

  api.put(`${base}/:slug`, async (c) => {
    const operator = platform.operator(c, 'admin.pac.read');
    const template = known(c.req.param('slug'));
    const changes = await bodyOf<Template>(c);
    if (!changes.titleZh || !changes.titleEn) refuse(400, '职业名称不能为空');
    // The last object wins over the body: the slug stays, since assistants remember their
    // occupation by it, and the entry counts as customized from now on. Fields that the body lacks
    // keep their values.
    Object.assign(template, changes, { slug: template.slug, isCustomized: true });
    platform.logAndTell(operator, 'occupation.update', ['occupation', 0], { slug: template.slug });
    return done(c);
  });

  api.patch(`${base}/:slug/active`, async (c) => {
    const operator = platform.operator(c, 'admin.pac.read');
    // Anything but a real true, such as 'true', 1 or a missing field, switches the occupation off.
    const isActive = (await bodyOf(c)).isActive === true;
    const template = known(c.req.param('slug'));
    template.isActive = isActive;
    platform.logAndTell(operator, 'occupation.switch', ['occupation', 0], { slug: template.slug, isActive });
    return done(c);
  });

  api.delete(`${base}/:slug`, (c) => {
    const operator = platform.operator(c, 'admin.pac.read');
    const { slug } = known(c.req.param('slug'));
    // A built-in occupation would come back with the next update() anyway, which inserts each
    // default that is not in the list.
    if (library.hasDefault(slug)) refuse(409, '内置职业不能删除');
    library.remove(slug);
    platform.logAndTell(operator, 'occupation.delete', ['occupation', 0], { slug });
    return done(c);
  });

  api.post(`${base}/:slug/reset-default`, (c) => {
    const operator = platform.operator(c, 'admin.pac.read');
    const slug = c.req.param('slug');
    // reset() gives undefined for a slug without a default, for example 'beekeeping-advisor',
    // which exists only as a template.
    if (!library.reset(slug)) refuse(404, '没有默认模板');
    platform.logAndTell(operator, 'occupation.reset', ['occupation', 0], { slug });
    return done(c);
  });
};
