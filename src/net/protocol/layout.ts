export type Values = Record<string, unknown>;

const wires = { int32: 0, uint32: 0, int64: 0, bool: 0, double: 1, string: 2, record: 2 };
export type ValueType = keyof typeof wires;

/** A field in the shipped data. The last element is `list`, or the type of a map's keys. */
export type Shape = readonly [name: string, number: number, type: string, many?: string];
/** Fields by the name of their record or message. */
export type Shapes = Readonly<Record<string, readonly Shape[]>>;

export interface Field {
  name: string;
  /** Record and field, for errors. */
  path: string;
  number: number;
  /** Index among the fields of its record. */
  place: number;
  form: 'one' | 'list' | 'map';
  type: ValueType;
  wire: number;
  /** Layout of a record, or of a map's entries with their key and value. */
  record: Layout | undefined;
}

export interface Layout {
  fields: Field[];
  byNumber: (Field | undefined)[];
}

const isValueType = (type: string): type is ValueType => Object.hasOwn(wires, type);

/** Returns the layouts by the name of the record or message. */
export function layoutsOf(shapes: Shapes): Map<string, Layout> {
  const layouts = new Map(Object.keys(shapes).map((name) => [name, newLayout()]));

  function add(layout: Layout, path: string, [name, number, type, many]: Shape): void {
    const form = many === undefined ? 'one' : many === 'list' ? many : 'map';
    let record = layouts.get(type);
    if (form === 'map') {
      if (!many!.includes('int')) throw new Error(`${path}: map keys must be integers`);
      record = newLayout();
      add(record, path, ['key', 1, many!]);
      add(record, path, ['value', 2, type]);
    }
    const valueType = record ? 'record' : type;
    if (!isValueType(valueType)) throw new Error(`${path}: ${type} is not supported`);
    const place = layout.fields.length;
    const field: Field = { name, path, number, place, form, type: valueType, wire: wires[valueType], record };
    layout.fields.push(field);
    layout.byNumber[number] = field;
  }

  for (const [name, layout] of layouts) {
    for (const shape of shapes[name]!) add(layout, `${name}.${shape[0]}`, shape);
  }
  return layouts;
}

const newLayout = (): Layout => ({ fields: [], byNumber: [] });
