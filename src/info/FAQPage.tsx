/*
 * Renders the sections of faqSections as cards, one for each question under its category heading,
 * and ends with a link to the contact page. It holds no state, so the texts alone decide what is
 * shown.
 */
import { buttonClasses } from '../core/ui/controls/Button';
import { Card } from '../core/ui/controls/Card';
import { PageMain } from '../core/ui/controls/PageMain';
import { faqSections } from './texts/faq';

/** Short answers for people who are new. The page speaks English only. */
export function FAQPage() {
  // Categories and questions are their own React keys, so a category must occur once in the list
  // and a question once within its category. Sections and cards keep the order of the data.
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-10">
      <header>
        <h1>Frequently Asked Questions</h1>
        <p className="mt-1 text-kv-body">Find answers to your questions quickly</p>
      </header>
      {faqSections.map(({ category, questions }) => (
        <section key={category} className="flex flex-col gap-4">
          <h2>{category}</h2>
          {questions.map(({ question, answer }) => (
            <Card key={question} as="article">
              <h3>{question}</h3>
              <p className="mt-2 leading-relaxed text-kv-body">{answer}</p>
            </Card>
          ))}
        </section>
      ))}
      <Card as="section" tone="soft" className="flex flex-col items-center text-center">
        <h2>Still can't find what you're looking for?</h2>
        <p className="mt-1 text-kv-body">We're here to help</p>
        <a href="/contact" className={`${buttonClasses()} mt-5`}>
          Contact Us
        </a>
      </Card>
    </PageMain>
  );
}
