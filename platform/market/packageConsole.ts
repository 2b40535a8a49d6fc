/*
 * Gives operators the routes to list, read, create, change and delete skill packages and to
 * exchange their ZIP files. Each route calls enter first, then looks up the package, and a change
 * ends with an entry through logAndTell. The packages, reviews, favorites and files belong to
 * platform.skillPackages and are changed in place, so its other users see the result at once.
 * Ratings are not stored with a package: recordOf works them out for each answer.
 */
import type { Context } from 'hono';
import { isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { entriesOf } from '../zip.ts';
import type { createSkillPackages } from './packageRecords.ts';
import type { SkillPackage } from './packageSamples.ts';

type Row = ReturnType<ReturnType<typeof createSkillPackages>['recordOf']>;

const orders: { [sort: string]: (one: Row, other: Row) => number } = {
  // Packages of the same moment are ordered by id, so that pages don't shift between requests. The
  // orders by number below have no such rule; there ties keep the order of the stored list, as
  // sort is stable.
  newest: (one, other) => other.createdAt.localeCompare(one.createdAt) || other.id - one.id,
  oldest: (one, other) => one.createdAt.localeCompare(other.createdAt) || one.id - other.id,
  install_count: (one, other) => other.installCount - one.installCount,
  rating: (one, other) => other.ratingAvg - one.ratingAvg,
  price_low: (one, other) => one.price - other.price,
  price_high: (one, other) => other.price - one.price,
  name: (one, other) => one.name.localeCompare(other.name),
};

/** Operators look after the packages of the skill store and their files. */
export const packageConsole: Feature = (api, platform) => {
  const { packages, reviews, favorites, files, recordOf } = platform.skillPackages;
  const base = '/admin/agent-skills-store';

  const enter = (c: Context) => platform.operator(c, 'admin.agent_skills_store.read');
  const packageOf = (c: Context) =>
    packages.find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, '技能包不存在');
  const fileOf = ({ id }: SkillPackage) => files.get(id) ?? refuse(404, '尚未上传 ZIP 文件');

  /** Forms send what was typed as text, and the tags as JSON. */
  async function fieldsIn(c: Context) {
    const { name, tags, price, slaDays, ...others } = await bodyOf<SkillPackage & { tags: unknown }>(c);
    if (!name?.trim()) return refuse(400, '名称不能为空');
    // Written as a negation so that NaN fails, too: 'abc' and a missing price are refused like
    // '-1', while '0' passes.
    if (!(Number(price) >= 0)) return refuse(400, '价格无效');
    return {
      ...others,
      name,
      tags: JSON.parse(String(tags ?? '[]')) as string[],
      price: Number(price),
      slaDays: Number(slaDays),
    };
  }

  api.get(base, (c) => {
    enter(c);
    const { sort = '', category, status } = c.req.query();
    // filter and map make new arrays, so sorting leaves the stored order alone. recordOf must come
    // before the sort, which may need the average rating. An unknown sort falls back to the newest
    // first.
    const found = packages
      .filter(
        (one) =>
          (!category || one.category === category) &&
          (!status || one.status === status) &&
          isFound(c, one.name, one.nameEn, one.shortDescription, one.description),
      )
      .map(recordOf)
      .sort(orders[sort] ?? orders.newest);
    const { rows, pagination } = pageOf(c, found);
    return done(c, { list: rows, total: pagination.total, totalPages: pagination.totalPages });
  });

  api.get(`${base}/:id`, (c) => {
    enter(c);
    return done(c, recordOf(packageOf(c)));
  });

  api.get(`${base}/:id/stats`, (c) => {
    enter(c);
    const { id, installCount, viewCount, downloadCount, ratingAvg, ratingCount } = recordOf(packageOf(c));
    const countIn = (rows: { packageId: number }[]) =>
      rows.filter(({ packageId }) => packageId === id).length;
    return done(c, {
      ...{ installCount, viewCount, downloadCount, ratingAvg, ratingCount },
      favoriteCount: countIn(favorites),
      reviewCount: countIn(reviews),
    });
  });

  api.post(base, async (c) => {
    const operator = enter(c);
    const fields = await fieldsIn(c);
    // Worked out after the last await, so two requests can't get the same id. With no packages
    // left it is 1.
    const id = Math.max(0, ...packages.map((one) => one.id)) + 1;
    // The form's fields come first, so the values set here win over them. The package has no file
    // until one is uploaded.
    packages.push({
      ...(fields as SkillPackage),
      ...{ id, isOfficial: true, installCount: 0, downloadCount: 0, viewCount: 0, skillDocumentation: '' },
      createdAt: new Date(platform.now()).toISOString(),
    });
    platform.logAndTell(operator, 'agent_skill.create', ['agent_skill', id], { name: fields.name });
    return done(c, { id });
  });

  api.put(`${base}/:id`, async (c) => {
    const operator = enter(c);
    const one = packageOf(c);
    // The old ZIP name comes last and therefore stays, whatever the form sent.
    Object.assign(one, await fieldsIn(c), { zipName: one.zipName });
    platform.logAndTell(operator, 'agent_skill.update', ['agent_skill', one.id], { name: one.name });
    return done(c);
  });

  api.delete(`${base}/:id`, (c) => {
    const operator = enter(c);
    const one = packageOf(c);
    packages.splice(packages.indexOf(one), 1);
    // The file has to go as well: if this was the highest id, the next new package gets it again
    // and would inherit the file.
    files.delete(one.id);
    platform.logAndTell(operator, 'agent_skill.delete', ['agent_skill', one.id], { name: one.name });
    return done(c);
  });

  api.post(`${base}/:id/upload-zip`, async (c) => {
    const operator = enter(c);
    const one = packageOf(c);
    const { zip, zipName } = await c.req.parseBody();
    if (!zip || typeof zip === 'string') return refuse(400, '请选择 ZIP 文件');
    const file = Buffer.from(await zip.arrayBuffer());
    const entries = entriesOf(file) ?? refuse(400, '文件不是有效的 ZIP 压缩包');
    // Accepts 'SKILL.md' at the top or in a folder, such as 'fax/SKILL.md', but not 'MYSKILL.md'.
    // The file is stored after this check, so a refused upload leaves the former one in place.
    if (!entries.some(({ path }) => /(^|\/)SKILL\.md$/.test(path))) refuse(400, 'ZIP 包中缺少 SKILL.md');
    files.set(one.id, file);
    // A name that is already there stays. Otherwise the form's name counts, and without one the
    // file's own: 'fax.zip' gives 'fax'.
    one.zipName ||= String(zipName ?? '') || zip.name.replace(/\.zip$/, '');
    platform.logAndTell(operator, 'agent_skill.upload', ['agent_skill', one.id], { file: zip.name });
    return done(c, { zipName: one.zipName });
  });

  api.get(`${base}/:id/zip-contents`, (c) => {
    enter(c);
    const file = files.get(packageOf(c).id);
    // A package without a file gives an empty list here, whereas the download answers with a 404.
    return done(c, { files: file ? entriesOf(file) : [] });
  });

  api.get(`${base}/:id/download-zip`, (c) => {
    enter(c);
    return c.body(fileOf(packageOf(c)), 200, { 'Content-Type': 'application/zip' });
  });
};
