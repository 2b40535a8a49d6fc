// Plays the payment provider's script: its client object with the calls that the program makes.
{
  // An answer with an error status is thrown as its parsed body, so callers catch an object with a
  // message. A declined card comes with status 200 and therefore resolves; the caller has to read
  // its status.
  const send = async (intent, body) => {
    const answer = await fetch(`${location.origin}/api/payments/intents/${intent}/confirm`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
    const result = await answer.json();
    if (!answer.ok) throw result;
    return result;
  };

  // Spaces and dashes don't count: '4242 4242' becomes '42424242'.
  const digitsOf = (field) => field.value.replace(/\D/g, '');

  const notValid = { message: 'This card number is not valid.' };

  // Judges the first digit only, so an empty field is not wrong yet.
  const isWrong = (field) => /^[^4]/.test(digitsOf(field));

  const labels = { cardNumber: 'Card number', expiry: 'Expiry date', cvc: 'Security code' };

  /** A field that looks as the page wants it. */
  const createField = (type, { placeholder, style: { base } }, tell) => {
    const field = document.createElement('input');
    field.placeholder = placeholder;
    field.inputMode = 'numeric';
    field.ariaLabel = labels[type];
    field.style.cssText = 'width: 100%; border: 0; outline: 0; background: none';
    Object.assign(field.style, {
      color: base.color,
      fontSize: base.fontSize,
      fontFamily: base.fontFamily,
    });
    // A change without an error is told too, so that the page can take an earlier message away.
    field.addEventListener('input', () => {
      tell('change', type === 'cardNumber' && isWrong(field) ? { error: notValid } : {});
    });
    return field;
  };

  /** A payment method that brings its own buttons. */
  const createDropIn = ({ intent_id, client_secret, components, onSuccess, onError }) => {
    const box = document.createElement('div');
    const add = (text, act) => {
      const button = document.createElement('button');
      button.type = 'button';
      button.textContent = text;
      button.style.cssText = 'margin: 0 8px 8px 0; padding: 10px 18px; border: 1px solid; border-radius: 8px';
      button.addEventListener('click', act);
      box.append(button);
    };
    // With both handlers in one then, an error inside onSuccess doesn't reach onError.
    add(`Pay with ${components[0]}`, () => send(intent_id, { client_secret }).then(onSuccess, onError));
    add('Decline', () => onError({ message: 'The payment was declined.' }));
    return box;
  };

  window.Airwallex = {
    init() {},

    createElement(type, options) {
      const listeners = {};
      // An event that nobody listens to is dropped.
      const tell = (event, data) => listeners[event]?.(data);
      const node = type === 'dropIn' ? createDropIn(options) : createField(type, options, tell);
      return {
        node,
        on(event, listener) {
          // One listener for each event; a later one replaces the earlier.
          listeners[event] = listener;
        },
        mount(container) {
          document.getElementById(container).replaceChildren(node);
          // The delay leaves the page time to add its listeners after mounting.
          setTimeout(() => {
            tell('ready');
            options.onReady?.();
          }, 200);
        },
      };
    },

    async confirmPaymentIntent({ id, client_secret, element }) {
      const card = digitsOf(element.node);
      // Comes before the length check, so '5111' is called not valid, while '4242' is only
      // incomplete.
      if (isWrong(element.node)) throw notValid;
      if (card.length < 16) throw { message: 'Enter the whole card number.' };
      return send(id, { client_secret, card });
    },
  };
}
